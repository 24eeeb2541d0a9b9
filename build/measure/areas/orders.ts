import { range } from 'es-toolkit'
import { orderBy } from '../../../backend/data/orderSeed'
import { remember } from '../../../tests/fixtures'
import type { Bench } from '../bench'
import { framesOfScrolling } from '../gestures'

export default async ({ backend, onPhone }: Bench) => ({
  '100 orders, five counting down, frames above 50 ms': await onPhone(
    async page => {
      const { chain } = backend
      const kinds = ['poses to choose', 'several goods', 'viewing booked', 'complete', 'closed']
      chain.orders = range(100).map(at => ({
        ...orderBy(chain, at < 5 ? 'unpaid' : kinds[at % kinds.length]),
        orderNo: `QH${at}`,
      }))
      await remember(page.context(), { login_token: 'account-1' })
      await page.goto(`${backend.url}/#/home/orderList`)
      const cards = page.locator('.order-card')
      for (const loaded of range(10, 100, 10)) {
        await cards.nth(loaded - 1).waitFor({ state: 'attached' })
        await page.locator('.load-more').scrollIntoViewIfNeeded()
      }
      await cards.nth(99).waitFor({ state: 'attached' })
      await cards.first().scrollIntoViewIfNeeded()
      // a pause before scrolling, as customers make
      await page.waitForTimeout(1000)
      return framesOfScrolling(page)
    },
    { inCity: true },
  ),
})
