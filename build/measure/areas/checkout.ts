import { range } from 'es-toolkit'
import { DAY, timeText } from '../../../backend/data/times'
import { bookingOf } from '../../../tests/bookings'
import type { Bench } from '../bench'
import { timed } from '../rounds'

declare const openCheckout: (booking: object) => Promise<void>

export default async ({ backendOfTests: { url, chain }, onPhone }: Bench) => {
  const customer = chain.customers.find(({ userId }) => userId === 14)!
  Object.assign(customer, { isSuspect: false })
  customer.coupons = range(100).map(index => ({
    couponId: 60_000 + index,
    name: '立减券',
    discount: 10 + (index % 40),
    stopUsage: timeText(Date.now() + 30 * DAY),
  }))
  const reserveOrderList = [100401, 100701, 100801].map((skuId, index) =>
    bookingOf(chain, skuId, { storeId: 103 - index }),
  )

  return {
    'checkout, the prices of three bookings with 100 coupons': await timed(() =>
      onPhone(
        async page => {
          chain.sessions.set('measured', customer.userId)
          await page.goto(`${url}/tests/pages/index.html#/payment?x_stream_id=measured`)
          await page.getByRole('button', { name: '查看其他产品' }).waitFor()
          // excludes the download of the page's code, which is loaded by now
          await page.evaluate(() => (location.hash = '/lobby'))
          await page.waitForTimeout(1000)
          return page.evaluate(
            async booking => {
              const start = performance.now()
              await openCheckout(booking)
              while (document.querySelectorAll('.total').length < 3) await new Promise(requestAnimationFrame)
              // after this frame is rendered
              await new Promise(resolve => setTimeout(resolve))
              return performance.now() - start
            },
            { reserveOrderList },
          )
        },
        { inCity: true },
      ),
    ),
  }
}
