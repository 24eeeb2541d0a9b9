import type { BrowserContext, FrameLocator, Page } from '@playwright/test'
import { nextWeekday } from '../backend/data/times'
import type { Backend } from '../backend/server'
import type { ReserveOrder } from '../src/studio/reservation/records'
import { expect, HANGZHOU, open, remember, tapTwice } from './fixtures'

export const CREATE = 'POST /appointment_platform/order/order/create_multi_order'

export const logInAs = (context: BrowserContext, userId: number) =>
  remember(context, { login_token: `account-${userId}`, storageCity: HANGZHOU })

export const customerBy = ({ chain }: Backend, userId: number) =>
  chain.customers.find(customer => customer.userId === userId)!

/** Orders created by checkout, without the seeded ones. */
export const newOrders = ({ chain }: Backend) =>
  chain.orders.filter(({ orderId, shooter }) => shooter && orderId > 20_000)

declare const openCheckout: (booking: object) => Promise<void>

/** Opens checkout directly, without the pages for store and time. */
export async function toCheckout(
  page: Page,
  { chain }: Pick<Backend, 'chain'>,
  reserveOrderList: ReserveOrder[],
  from = 'product',
) {
  if (!page.url().includes('/tests/pages/')) await open(page, '/privateDesk')
  const discountRules = chain.discounts.map(rule => ({ ...rule, id: rule.discountRuleId }))
  await page.waitForFunction(() => !document.querySelector('.notice') && !!document.querySelector('main'))
  await page.evaluate(booking => openCheckout(booking), { reserveOrderList, discountRules, mode: { from } })
}

export const payButton = (page: Page | FrameLocator) => page.getByRole('button', { name: /去支付/ })

/** Waits until a toast has disappeared. Needs `page.clock.install()`. */
export async function skipToast(page: Page, text: string | RegExp) {
  await expect(page.getByRole('status').filter({ hasText: text })).toBeVisible()
  await page.clock.fastForward(2000)
}

/** Checks service and amount, and taps an answer. */
export async function atCashier(
  cashier: Page | FrameLocator,
  service: string,
  amount: string,
  answer: '确认支付' | '取消',
) {
  await expect(cashier.getByRole('heading', { name: service })).toBeVisible()
  await expect(cashier.locator('output')).toHaveText(`￥${amount}`)
  await cashier.getByRole('button', { name: answer }).click()
}

export const seeOrdersTab = (page: Page) => expect(page).toHaveURL(/#\/home\/orderList$/)

/** A Monday without holidays and activities; 14:00 is free in every store. */
export const MONDAY = nextWeekday(1, 2)

export const chooseDay = (app: Page | FrameLocator, day: string) =>
  app.getByRole('button', { name: new RegExp(`^${day} 周`) }).click()
export const chooseMonday = (app: Page | FrameLocator) => chooseDay(app, MONDAY)

/**
 * Marks a time and takes it. The row scrolls soon after the first tap, so on a slow machine a real second one could hit
 * the neighbour.
 */
export async function takeSlot(app: Page | FrameLocator, store: string, time = '14:00') {
  const slot = app.getByRole('article', { name: store }).getByRole('button', { name: time })
  await slot.click({ trial: true })
  await tapTwice(slot)
}

/** Books 职业形象照 from its page. On that day it costs 229 yuan, less 30 by a rule; `extra` is added to it. */
export async function bookFromProduct(app: Page | FrameLocator, extra?: string) {
  await app.getByRole('button', { name: '立即预约' }).click()
  const sheet = app.getByRole('dialog')
  if (extra) await sheet.getByRole('button', { name: extra }).click()
  await sheet.getByRole('button', { name: /^(确定|立即预约)$/ }).click()
  await chooseMonday(app)
  await takeSlot(app, '湖畔店')
}
