import {
  type BrowserContext,
  expect,
  type Locator,
  type Page,
  type Request,
  test as base,
} from '@playwright/test'
import { type Backend, startBackend } from '../backend/server'
import { STAND_IN } from '../shell/standIn/address'

interface Fixtures {
  /** The folder of the built app. */
  app: string
  /** A back end for each test. Unknown calls and errors in it fail the test. */
  backend: Backend
  baseURL: string
  /** Errors in the app fail the test, unless they are expected here. An expected error must occur. */
  expectError: (text: RegExp) => void
}

export const test = base.extend<Fixtures>({
  app: [process.env.APP_FOLDER ?? 'dist-test', { option: true }],
  backend: async ({ app }, use) => {
    const backend = await startBackend({ app, lateness: Number(process.env.LATE_REPLIES ?? 0) })
    await use(backend)
    await backend.stop()
    expect.soft([...backend.unknown], 'calls without an answer').toEqual([])
    expect.soft(backend.crashes, 'errors in the back end').toEqual([])
    expect.soft(backend.missedFailures(), 'planned failures without a call').toEqual([])
  },
  baseURL: async ({ backend }, use) => use(backend.url),
  expectError: [
    async ({ context }, use) => {
      const errors: string[] = []
      const expected: RegExp[] = []
      context.on('weberror', uncaught => errors.push(uncaught.error().stack || String(uncaught.error())))
      context.on('console', message => {
        // messages of the browser itself, such as failed requests, have no arguments
        if (message.type() === 'error' && message.args().length) errors.push(message.text())
      })
      await use(text => expected.push(text))

      // evaluating waits until all earlier messages were received
      await Promise.allSettled(context.pages().map(page => page.evaluate('0')))
      for (const text of expected) await expect.poll(() => errors).toContainEqual(expect.stringMatching(text))
      const others = errors.filter(error => !expected.some(text => text.test(error)))
      expect(others, 'errors in the app').toEqual([])
    },
    { auto: true },
  ],
})
export { expect }

/** Fills the local storage before the first start of the app, not at reloads. */
export async function remember(context: BrowserContext, records: Record<string, unknown>) {
  await context.addInitScript(entries => {
    // frames of other sites have no storage
    if ([...location.ancestorOrigins].some(origin => origin !== location.origin)) return
    if (!location.protocol.startsWith('http') || localStorage.getItem('remembered')) return
    localStorage.setItem('remembered', 'yes')
    for (const [key, value] of Object.entries(entries)) {
      const isObject = typeof value === 'object'
      const record = {
        expireTimeStamp: 0,
        value: isObject ? JSON.stringify(value) : value,
        stringified: isObject ? '1' : '0',
      }
      localStorage.setItem(key, JSON.stringify(record))
    }
  }, records)
}

export const HANGZHOU = { code: '330100000', name: '杭州' }

/** 林小满 in 杭州, with the account token of an earlier login, and the consent that iPhones need. */
export const asCustomer = (context: BrowserContext) =>
  remember(context, { login_token: 'account-1', storageCity: HANGZHOU, hasShownPopup: true })

/** Opens a page of the app or of the tests, and waits until the app has started. */
export async function open(page: Page, address: string) {
  const root = '/tests/pages/index.html'
  await page.goto(`${root}#${address}`, { waitUntil: 'commit' })
  // some addresses leave the app at once
  await page.waitForFunction(
    path => location.pathname !== path || !!document.querySelector('[data-v-app]'),
    root,
  )
}

/** Opens a page on top as in a tab that the browser has restored: its entries are documents of their own. */
export async function openRestored(page: Page, address: string) {
  await page.goto(`/tests/pages/index.html?restored#${address}`)
  await page.waitForFunction(() => history.state)
  await page.evaluate(() => history.replaceState({ depth: 1, entry: 1, entries: [0, 1] }, ''))
  await page.reload()
}

/** Checks a toast and skips its display time. Needs `page.clock.install()`. */
export async function readToast(page: Page, text: string) {
  const toast = page.getByRole('status').filter({ hasText: text })
  await expect(toast).toHaveText(text)
  await page.clock.fastForward(2000)
}

/** Taps the search bar first, which waits for overlays to disappear; keys would be lost below them. */
export async function searchFor(page: Page, words: string) {
  const bar = page.getByRole('searchbox')
  await bar.click()
  await bar.fill(words)
  await bar.press('Enter')
}

/** Redirects an app that runs from files, with a fixed back-end address, to this back end. */
export const connect = (context: BrowserContext, backend: Backend) =>
  context.route(`${STAND_IN}/**`, route =>
    route.continue({ url: route.request().url().replace(STAND_IN, backend.url) }),
  )

/** Waits until the next press on "back" does not count as the second one of a double press. */
export const endDoublePress = (page: Page) => page.waitForTimeout(300)

/**
 * Stops the page's clock, which otherwise runs on while a slow machine is still checking. Then only `runFor` and
 * `fastForward` move it. Skips five seconds first. Needs `page.clock.install()`.
 */
export const stopClock = async (page: Page) =>
  page.clock.pauseAt(await page.evaluate(() => Date.now() + 5000))

/** A real double tap, which stays one on a slow machine. Needs `page.clock.install()`. */
export async function doubleTap(page: Page, target: Locator) {
  // Vue ignores taps in the millisecond in which it has drawn the target
  await target.click({ trial: true })
  await stopClock(page)
  await target.dblclick()
  await page.clock.resume()
}

/** Two taps before the page can re-render, as soon as the target can be tapped. */
export async function tapTwice(target: Locator) {
  await target.click({ trial: true })
  await target.evaluate((element: HTMLElement) => [element.click(), element.click()])
}

/** Pulls the page down to refresh it. */
export async function pullDown(page: Page) {
  await expect(page.locator('.page:not([inert]) .pull')).toBeAttached()
  await dragDown(page)
}

export const dragDown = (page: Page) => drag(page, 250, 300, 400, 500)

/** Draws a finger over the middle of the page, from the first of these heights to the last. */
export async function drag(page: Page, ...path: number[]) {
  const touch = await fingersOn(page)
  await touch('touchStart', path[0])
  for (const y of path.slice(1)) await touch('touchMove', y)
  await touch('touchEnd')
}

/** Returns a function that moves fingers over the middle of the page, each to one of these heights. */
export async function fingersOn(page: Page) {
  const browser = await page.context().newCDPSession(page)
  return (type: 'touchStart' | 'touchMove' | 'touchEnd', ...heights: number[]) =>
    browser.send('Input.dispatchTouchEvent', { type, touchPoints: heights.map(y => ({ x: 180, y })) })
}

/** Switches to another app and back, `time` ms later. A time needs `page.clock.install()`. */
export async function lookAway(page: Page, time = 0) {
  for (const value of ['hidden', 'visible']) {
    if (time && value === 'visible') await page.clock.fastForward(time)
    await page.evaluate(state => {
      Object.defineProperty(document, 'visibilityState', { value: state, configurable: true })
      document.dispatchEvent(new Event('visibilitychange'))
    }, value)
  }
}

/** The unfinished requests of these types, kept up to date. */
export function pendingRequests(page: Page, isIncluded: (type: string) => boolean) {
  const pending = new Set<Request>()
  page.on('request', request => isIncluded(request.resourceType()) && pending.add(request))
  page.on('requestfinished', request => pending.delete(request))
  page.on('requestfailed', request => pending.delete(request))
  // requests of a closed document are not always reported as finished
  page.on('domcontentloaded', () => pending.clear())
  return pending
}
