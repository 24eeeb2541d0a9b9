import type { BrowserContext, Page } from '@playwright/test'
import type { Backend } from '../backend/server'
import { shown } from './accountSteps'
import { HANGZHOU, remember } from './fixtures'

const IDS = { 林小满: 1, 苏禾: 3, 沈阿姨: 8 }

export const asMember = (context: BrowserContext, name: keyof typeof IDS) =>
  remember(context, { login_token: `account-${IDS[name]}`, storageCity: HANGZHOU })

/** Fails twice, since a read is tried on both gateways. */
export function loseConnection(backend: Backend, call: string) {
  backend.failOnce(call, { hangUp: true })
  backend.failOnce(call, { hangUp: true })
}

export const scrollToEnd = (page: Page) =>
  shown(page)
    .locator('main')
    .evaluate(main => main.scrollTo(0, main.scrollHeight))
