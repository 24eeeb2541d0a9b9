import { type BrowserContext, expect, type Page, test as base } from '@playwright/test'
import { type Backend, startBackend } from '../backend/server'
import { STAND_IN } from '../shell/standIn/address'

/** Each test has a back end of its own. One that was asked for something it does not know fails the test. */
export const test = base.extend<{ app: string; backend: Backend; baseURL: string }>({
  /** The folder of the built app. */
  app: [process.env.APP_FOLDER ?? 'dist-test', { option: true }],
  backend: async ({ app }, use) => {
    const backend = await startBackend({ app })
    await use(backend)
    await backend.stop()
    expect([...backend.unknown], 'calls without an answer').toEqual([])
  },
  baseURL: async ({ backend }, use) => use(backend.url),
  page: async ({ page }, use) => {
    const failures: string[] = []
    page.on('pageerror', failure => failures.push(failure.message))
    await use(page)
    expect(failures, 'errors in the page').toEqual([])
  },
})
export { expect }

/** Puts timed records into the local storage before the app first starts, not again at a reload. */
export async function remember(context: BrowserContext, records: Record<string, unknown>) {
  await context.addInitScript(entries => {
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

/** 林小满, with the account token that an earlier login has left, in 杭州. */
export const asCustomer = (context: BrowserContext) =>
  remember(context, { login_token: 'account-1', storageCity: HANGZHOU })

/** Opens a page of the app; the tests' own pages come with it. */
export async function open(page: Page, address: string) {
  await page.goto(`/tests/pages/index.html#${address}`, { waitUntil: 'commit' })
}

/** An app that runs from files has the address of its back end built in: it gets this one. */
export const connect = (context: BrowserContext, backend: Backend) =>
  context.route(`${STAND_IN}/**`, route =>
    route.continue({ url: route.request().url().replace(STAND_IN, backend.url) }),
  )
