import { readFile } from 'node:fs/promises'
import type { Locator, Page } from '@playwright/test'
import sharp from 'sharp'
import { orderBy } from '../backend/data/orderSeed'
import type { Backend } from '../backend/server'

export const seeded = ({ chain }: Backend, label: string) => orderBy(chain, label)

/** The data of all calls whose path ends like this. */
export const sent = ({ requests }: Backend, ending: string) =>
  requests.filter(({ call }) => call.endsWith(ending)).map(({ data }) => data)

export const button = (within: Page | Locator, name: string) =>
  within.getByRole('button', { name, exact: true })

export async function downloaded(page: Page, start: () => Promise<unknown>) {
  const [download] = await Promise.all([page.waitForEvent('download'), start()])
  return readFile(await download.path())
}

/** Adds a share sheet, which Chromium only has on phones. It first throws the given errors, one per call. */
export async function openShareSheet(page: Page, ...errors: string[]) {
  await page.evaluate(names => {
    const taken: File[] = []
    Object.assign(window, { taken })
    navigator.canShare = () => true
    navigator.share = async ({ files = [] } = {}) => {
      const name = names.shift()
      if (name) throw new DOMException('', name)
      taken.push(...files)
    }
  }, errors)
  return {
    taken: async () => {
      const files = await page.evaluate(() =>
        Promise.all(
          (window as unknown as { taken: File[] }).taken.map(async file => [
            ...new Uint8Array(await file.arrayBuffer()),
          ]),
        ),
      )
      return files.map(bytes => Buffer.from(bytes))
    },
  }
}

export const fileIn = async (image: Locator) =>
  Buffer.from((await image.getAttribute('src'))!.split(',')[1], 'base64')

/** The visual difference of two pictures, from 0 to 255. */
export async function distance(one: Buffer, other: Buffer) {
  const [a, b] = await Promise.all(
    [one, other].map(file => sharp(file).resize(32, 32, { fit: 'fill' }).removeAlpha().raw().toBuffer()),
  )
  return a.reduce((sum, value, at) => sum + Math.abs(value - b[at]), 0) / a.length
}
