import { gzipSync } from 'node:zlib'
import { type Browser, chromium, type Page } from '@playwright/test'
import { largeCatalogue } from '../backend/data/largeCatalogue'
import { startBackend } from '../backend/server'
import { chromiumPath } from './chromium.js'

// Reports how fast the app is on a phone whose processor is four times slower than this machine's.
const SLOWDOWN = 4
const ROUNDS = 5

const backend = await startBackend()
const backendOfTests = await startBackend({ app: process.env.APP_FOLDER ?? 'dist-test' })
const browser = await chromium.launch({
  executablePath: chromiumPath(),
  // whoever drives the browser notes where each request came from: cheap only when the places are at hand
  args: ['--js-flags=--no-enable-lazy-source-positions'],
})

const median = (values: number[]) => values.sort((a, b) => a - b)[Math.floor(values.length / 2)]
const inMs = (value: number) => `${Math.round(value)} ms`

async function median5(measure: (browser: Browser) => Promise<number>) {
  const values: number[] = []
  for (let round = 0; round < ROUNDS; round++) values.push(await measure(browser))
  return median(values)
}

async function slowPage() {
  const context = await browser.newContext({ viewport: { width: 375, height: 740 }, deviceScaleFactor: 2 })
  // the TypeScript runner wraps every function in this, also those that are sent to the page
  await context.addInitScript('globalThis.__name = value => value')
  const page = await context.newPage()
  const session = await context.newCDPSession(page)
  await session.send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN })
  return page
}

/** The first products of the home tab, which come from the back end. */
const PRODUCTS = '[aria-label=人气热卖] img'

/** Milliseconds from the opening of an address until the content and all pictures on the first screen are there. */
async function timeToContent(page: Page, address: string, content = PRODUCTS) {
  await page.addInitScript(wanted => {
    const look = () => {
      const pictures = [...document.images].filter(image => image.getBoundingClientRect().top < innerHeight)
      if (document.querySelector(wanted) && pictures.every(image => image.complete))
        Object.assign(window, { contentAt: performance.now() })
      else requestAnimationFrame(look)
    }
    requestAnimationFrame(look)
  }, content)
  await page.goto(address, { waitUntil: 'commit' })
  const handle = await page.waitForFunction(() => (window as { contentAt?: number }).contentAt)
  return (await handle.jsonValue()) as number
}

/** Milliseconds from a tap, or from the way back, until the page that it leads to has been drawn. */
const timeToNextPage = (page: Page, tap?: string) =>
  page.evaluate(async selector => {
    const shown = () => document.querySelector('.page:not([inert])')
    const before = shown()
    const start = performance.now()
    if (selector) document.querySelector<HTMLElement>(selector)!.click()
    else history.back()
    const frame = () => new Promise(requestAnimationFrame)
    while (shown() === before || !shown()?.textContent) await frame()
    await frame()
    return performance.now() - start
  }, tap)

/** Milliseconds from a tap in the option sheet until its new price has been drawn: the median of many taps. */
async function timeToNewPrice() {
  const page = await slowPage()
  // the product with the most to choose from
  await page.goto(`${backendOfTests.url}/tests/pages/index.html#/optionSheet?spuId=1009`)
  await page.getByRole('button', { name: '确定' }).waitFor()
  const times = await page.evaluate(async () => {
    const times: number[] = []
    const price = () => document.querySelector('[role=dialog] strong')!.textContent
    for (const option of document.querySelectorAll<HTMLElement>('[role=dialog] [aria-pressed=false]')) {
      await new Promise(requestAnimationFrame)
      const [before, start] = [price(), performance.now()]
      option.click()
      await new Promise(requestAnimationFrame)
      if (price() === before) throw new Error(`no new price for ${option.textContent}`)
      // what follows the drawing of this frame
      await new Promise(resolve => setTimeout(resolve))
      times.push(performance.now() - start)
      option.click()
    }
    return times
  })
  await page.context().close()
  return median(times)
}

/** Milliseconds from a tap on a card of the home tab until the product's picture and name have been drawn. */
async function timeToProduct() {
  const page = await slowPage()
  await page.addInitScript(() => {
    const city = JSON.stringify({ code: '330100000', name: '杭州' })
    localStorage.setItem('storageCity', JSON.stringify({ expireTimeStamp: 0, value: city, stringified: '1' }))
  })
  await page.goto(backend.url)
  await page.locator(PRODUCTS).first().waitFor()
  // the page's code comes when the home tab is done
  await page.waitForTimeout(3000)
  const time = await page.evaluate(async selector => {
    const card = document.querySelector(selector)!.closest('button')!
    const start = performance.now()
    card.click()
    while (!document.querySelector('.page:not([inert]) h1')?.textContent)
      await new Promise(requestAnimationFrame)
    await new Promise(resolve => setTimeout(resolve))
    return performance.now() - start
  }, PRODUCTS)
  await page.context().close()
  return time
}

/** Frames of more than 50 ms while the customer scrolls far through what lies at this place, and all frames. */
async function framesOfScrolling(page: Page, x = 180) {
  await page.evaluate(() => {
    const frames: number[] = []
    let before = performance.now()
    const next = (now: number) => {
      frames.push(now - before)
      before = now
      requestAnimationFrame(next)
    }
    requestAnimationFrame(next)
    Object.assign(window, { frames })
  })
  const session = await page.context().newCDPSession(page)
  const turnOfTheWheel = { x, y: 400, yDistance: -15_000, speed: 3000, gestureSourceType: 'mouse' } as const
  await session.send('Input.synthesizeScrollGesture', turnOfTheWheel)
  const frames = await page.evaluate(() => (window as unknown as { frames: number[] }).frames)
  await page.context().close()
  return `${frames.filter(time => time > 50).length} of ${frames.length}`
}

async function scrollThousandCards() {
  const page = await slowPage()
  await page.goto(`${backendOfTests.url}/gallery/#cards`)
  await page.locator('article img').first().waitFor()
  return framesOfScrolling(page)
}

/** Forty categories with six hundred cards. */
async function scrollCatalogue() {
  backend.answer('GET /bsc-guide/allProduct/getCategoryList', largeCatalogue)
  const page = await slowPage()
  await page.goto(`${backend.url}/#/home/allProdList`)
  await page.getByRole('button', { name: '第1类 1', exact: true }).waitFor()
  // the customer looks before they scroll
  await page.waitForTimeout(1000)
  return framesOfScrolling(page, 250)
}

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
  page.removeAllListeners('response')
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
  const time = await timeToContent(page, `${backend.url}/floor`, 'img')
  await page.context().close()
  return time
})

const next = await median5(async () => {
  const page = await slowPage()
  await timeToContent(page, backend.url)
  // nobody taps at once, and the likely pages are fetched meanwhile
  await page.waitForTimeout(3000)
  const time = await timeToNextPage(page, 'nav button:nth-child(2)')
  await page.context().close()
  return time
})

const back = await median5(async () => {
  const page = await slowPage()
  await timeToContent(page, backend.url)
  await page.evaluate(() => (location.hash = '#/refundRule'))
  await page.waitForTimeout(1000)
  const time = await timeToNextPage(page)
  await page.context().close()
  return time
})

const thousandCards = await scrollThousandCards()
const catalogue = await scrollCatalogue()
const product = await median5(timeToProduct)
const price = await timeToNewPrice()

const kilobytes = (bytes: number) => `${(bytes / 1024).toFixed(1)} KB`
console.table({
  'home tab: scripts, gzip': kilobytes(size.script),
  'home tab: styles, gzip': kilobytes(size.stylesheet),
  'home tab: first products': inMs(home),
  'the same pictures on a bare page': inMs(floor),
  'home tab, times the bare page': (home / floor).toFixed(2),
  'from a tap to the next tab': inMs(next),
  'from a page back to the home tab': inMs(back),
  'from a tap to a product, its picture and name': inMs(product),
  'from a tap to the new price, largest product': inMs(price),
  'scrolling 1,000 cards, frames above 50 ms': thousandCards,
  'scrolling the catalogue, frames above 50 ms': catalogue,
})

await browser.close()
await Promise.all([backend.stop(), backendOfTests.stop()])
