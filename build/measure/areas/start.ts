import { writeFile } from 'node:fs/promises'
import type { Page } from '@playwright/test'
import { type Bench, TEST_BUILD } from '../bench'
import { HOT_PRODUCTS, restOnHome } from '../gestures'
import { inKilobytes, inMs, inTurns, median } from '../rounds'

/** The first visit, compared with a bare page that only shows the first screen's pictures. */
export default async function ({ backend, backendOfTests, onPhone }: Bench) {
  // the target values were set with SVG pictures
  backend.pictures.asFiles = backendOfTests.pictures.asFiles = false
  const pictures = await onPhone(page => restOnHome(page, backend.url).then(() => picturesOnScreen(page)))
  if (!pictures.length) throw new Error('the first screen has no pictures')
  const addresses = pictures.map(({ src }) => src)
  await writeFile(`${TEST_BUILD}/bare.html`, barePage(pictures))

  // the median, since a start with late pictures also counts the next pages, which the app loads after two seconds
  const [sizes] = await inTurns(() =>
    onPhone(async page => {
      const time = await timeToContent(page, backend.url, addresses, HOT_PRODUCTS)
      return bytesUntil(page, time, /(\/|\.js|\.css)$/)
    }),
  )
  const rows: Record<string, string> = {
    'page, styles and scripts until the first products, gzip': inKilobytes(median(sizes)),
  }

  for (const slowNetwork of [false, true]) {
    const [home, bare] = await inTurns(
      () => onPhone(page => timeToContent(page, backend.url, addresses, HOT_PRODUCTS), { slowNetwork }),
      () =>
        onPhone(page => timeToContent(page, `${backendOfTests.url}/bare.html`, addresses), { slowNetwork }),
    )
    const network = slowNetwork ? 'slow network' : 'fast network'
    rows[`${network}: first products`] = inMs(home)
    rows[`${network}: bare page`] = inMs(bare)
    rows[`${network}: times the bare page`] = (median(home) / median(bare)).toFixed(2)
  }
  return rows
}

export const picturesOnScreen = (page: Page) =>
  page.evaluate(() =>
    [...document.images].flatMap(image => {
      const { top, left, width, height } = image.getBoundingClientRect()
      const isOnScreen = width > 0 && top < innerHeight && left < innerWidth && left + width > 0
      return isOnScreen ? [{ src: image.getAttribute('src')!, top, left, width, height }] : []
    }),
  )

function barePage(pictures: Awaited<ReturnType<typeof picturesOnScreen>>) {
  const images = pictures.map(
    ({ src, top, left, width, height }) =>
      `<img src="${src}" width="${width}" height="${height}" style="position:absolute;top:${top}px;left:${left}px">`,
  )
  return `<!doctype html><meta name="viewport" content="width=device-width"><link rel="icon" href="data:,">${images.join('')}`
}

/** Milliseconds from opening an address until the content and all these pictures are rendered. */
export async function timeToContent(page: Page, address: string, pictures: string[], content = 'img') {
  await page.addInitScript(
    ({ pictures, content }) => {
      const isLoaded = (src: string) =>
        [...document.images].some(
          image => image.getAttribute('src') === src && image.complete && image.naturalWidth,
        )
      const look = () => {
        if (document.querySelector(content) && pictures.every(isLoaded))
          setTimeout(() => console.info('drawn', performance.now()))
        else requestAnimationFrame(look)
      }
      requestAnimationFrame(look)
    },
    { pictures, content },
  )
  // the page reports by itself, since a question by Playwright would run a large script during the start
  const [drawn] = await Promise.all([
    page.waitForEvent('console', line => line.text().startsWith('drawn ')),
    page.goto(address, { waitUntil: 'commit' }),
  ])
  return Number(drawn.text().split(' ')[1])
}

/** The transferred size of all files of a kind that were requested before `time`. */
async function bytesUntil(page: Page, time: number, kind: RegExp) {
  await page.waitForLoadState('networkidle')
  return page.evaluate(
    ({ time, kind }) =>
      (
        ['navigation', 'resource'].flatMap(type =>
          performance.getEntriesByType(type),
        ) as PerformanceResourceTiming[]
      )
        .filter(({ name, startTime }) => kind.test(name) && startTime < time)
        .reduce((sum, { encodedBodySize }) => sum + encodedBodySize, 0),
    { time, kind },
  )
}
