import type { BrowserContext, Page } from '@playwright/test'
import type { Backend } from '../backend/server'
import { HANGZHOU, remember } from './fixtures'

const IDS = { 林小满: 1, 陈大川: 2, 苏禾: 3, 周小雨: 4, 沈阿姨: 8 }

export const asMember = (context: BrowserContext, name: keyof typeof IDS) =>
  remember(context, { login_token: `account-${IDS[name]}`, storageCity: HANGZHOU })

/** The page that the customer sees, without those below it. */
export const shown = (page: Page) => page.locator('.page:not([inert])')

export const button = (page: Page, name: string | RegExp) =>
  shown(page)
    .or(page.getByRole('dialog'))
    .getByRole('button', { name, exact: typeof name === 'string' })

/** The data of the calls whose path ends so. */
export const sent = ({ requests }: Backend, end: string) =>
  requests.filter(({ call }) => call.endsWith(end)).map(({ data }) => data)

/** A read is tried on both gateways before it fails. */
export function loseConnection(backend: Backend, call: string) {
  backend.failOnce(call, { hangUp: true })
  backend.failOnce(call, { hangUp: true })
}

export const scrollToEnd = (page: Page) =>
  shown(page)
    .locator('main')
    .evaluate(main => main.scrollTo(0, main.scrollHeight))
