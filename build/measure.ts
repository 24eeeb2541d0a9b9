import { gzipSync } from 'node:zlib'
import { type Browser, chromium, type Page } from '@playwright/test'
import { startBackend } from '../backend/server'
import { chromiumPath } from './chromium.js'

// Reports how fast the app is on a phone whose processor is four times slower than this machine's.
const SLOWDOWN = 4
const ROUNDS = 5

const backend = await startBackend()
const browser = await chromium.launch({ executablePath: chromiumPath() })

const median = (values: number[]) => values.sort((a, b) => a - b)[Math.floor(values.length / 2)]
const inMs = (value: number) => `${Math.round(value)} ms`

async function median5(measure: (browser: Browser) => Promise<number>) {
  const values: number[] = []
  for (let round = 0; round < ROUNDS; round++) values.push(await measure(browser))
  return median(values)
}

async function slowPage() {
  const context = await browser.newContext({ viewport: { width: 375, height: 740 }, deviceScaleFactor: 2 })
  const page = await context.newPage()
  const session = await context.newCDPSession(page)
  await session.send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN })
  return page
}

/** Milliseconds from the opening of an address until all its pictures on the first screen are there. */
async function timeToContent(page: Page, address: string) {
  await page.addInitScript(() => {
    const look = () => {
      const pictures = [...document.images].filter(image => image.getBoundingClientRect().top < innerHeight)
      if (pictures.length && pictures.every(image => image.complete))
        Object.assign(window, { contentAt: performance.now() })
      else requestAnimationFrame(look)
    }
    requestAnimationFrame(look)
  })
  await page.goto(address, { waitUntil: 'commit' })
  const handle = await page.waitForFunction(() => (window as { contentAt?: number }).contentAt)
  return (await handle.jsonValue()) as number
}

/** Milliseconds from a tap until the page that it opens has been drawn. */
const timeToNextPage = (page: Page, tap: string) =>
  page.evaluate(async selector => {
    const shown = () => document.querySelector('section:not([inert])')
    const before = shown()
    const start = performance.now()
    if (selector) document.querySelector<HTMLElement>(selector)!.click()
    else history.back()
    const frame = () => new Promise(requestAnimationFrame)
    while (shown() === before || !shown()?.textContent) await frame()
    await frame()
    return performance.now() - start
  }, tap)

/** The code that the home tab needs, as it travels. */
async function startUpCode() {
  const page = await slowPage()
  const size = { script: 0, stylesheet: 0 }
  const bodies: Promise<void>[] = []
  page.on('response', response => {
    const kind = response.request().resourceType() as keyof typeof size
    if (kind in size) bodies.push(response.body().then(body => void (size[kind] += gzipSync(body).length)))
  })
  await timeToContent(page, backend.url)
  await Promise.all(bodies)
  const pictures = await page.evaluate(() => [...document.images].map(image => image.outerHTML))
  await page.context().close()
  return { size, pictures }
}

const { size, pictures } = await startUpCode()

const home = await median5(async () => {
  const page = await slowPage()
  const time = await timeToContent(page, backend.url)
  await page.context().close()
  return time
})

const floor = await median5(async () => {
  const page = await slowPage()
  const body = `<!doctype html><meta name="viewport" content="width=device-width">${pictures.join('')}`
  await page.route('**/floor', route => route.fulfill({ contentType: 'text/html', body }))
  const time = await timeToContent(page, `${backend.url}/floor`)
  await page.context().close()
  return time
})

const next = await median5(async () => {
  const page = await slowPage()
  await timeToContent(page, backend.url)
  const time = await timeToNextPage(page, 'nav button:nth-child(2)')
  await page.context().close()
  return time
})

const kilobytes = (bytes: number) => `${(bytes / 1024).toFixed(1)} KB`
console.table({
  'home tab: scripts, gzip': kilobytes(size.script),
  'home tab: styles, gzip': kilobytes(size.stylesheet),
  'home tab: first content': inMs(home),
  'the same pictures on a bare page': inMs(floor),
  'home tab, times the bare page': (home / floor).toFixed(2),
  'from a tap to the next tab': inMs(next),
})

await browser.close()
await backend.stop()
