import type { Locator, Page } from '@playwright/test'
import type { Order } from '../backend/data/orders'
import { expect } from './fixtures'

/** Scrolls the orders tab until the card of an order is there. */
export async function findCard(page: Page, { orderNo }: Order) {
  const card = page.getByRole('article', { name: `订单 ${orderNo}` })
  await expect(async () => {
    await page.getByRole('article').last().scrollIntoViewIfNeeded({ timeout: 1000 })
    await page.locator('.page:not(.covered) .load-more').scrollIntoViewIfNeeded({ timeout: 1000 })
    await expect(card).toBeAttached({ timeout: 300 })
  }).toPass({ intervals: [0], timeout: 20_000 })
  // to the centre, away from the tabs and the floating buttons
  await card.locator('footer').evaluate(footer => footer.scrollIntoView({ block: 'center' }))
  return card
}

/** Goes back and waits until the tab has reloaded its orders. */
export async function backToOrders(page: Page, steps = 1) {
  const reply = page.waitForResponse(/order_list\?.*status=total/)
  await page.evaluate(count => history.go(-count), steps)
  await reply
  await expect(page.getByRole('status').filter({ hasText: '加载中' })).toHaveCount(0)
}

export async function chooseFromMenu(card: Locator, name: string) {
  await card.getByRole('button', { name: '更多' }).click()
  await card.getByRole('menuitem', { name }).click()
}

export const tap = (within: Page | Locator, name: string) =>
  within.getByRole('button', { name, exact: true }).click()
