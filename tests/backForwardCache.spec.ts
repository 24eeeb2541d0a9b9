import { chromiumFlags, chromiumPath } from '../build/chromium.js'
import { bookingOf } from './bookings'
import { logInAs, newOrders, payButton, toCheckout } from './checkout'
import { expect, test } from './fixtures'

// Phones restore closed pages from this cache; Playwright disables it by default.
test.use({
  launchOptions: {
    executablePath: chromiumPath(),
    args: chromiumFlags,
    ignoreDefaultArgs: ['--disable-back-forward-cache'],
  },
})

test('going back from the cashier to a checkout in the browser cache opens the orders', async ({
  context,
  page,
  backend,
}) => {
  await logInAs(context, 12)
  await toCheckout(page, backend, [bookingOf(backend.chain, 100401)])
  await page.evaluate(() => Object.assign(window, { isKept: true }))
  await payButton(page).click()
  await page.getByRole('button', { name: '确认支付' }).click({ noWaitAfter: true })

  // Playwright loses a restored page, so use the browser's protocol
  const browser = await context.newCDPSession(page)
  const expression = `[window.isKept, location.hash, document.querySelector('.page:not([inert])')?.innerText].join()`
  const seen = async () => (await browser.send('Runtime.evaluate', { expression })).result.value
  await expect.poll(seen).toMatch(/^true,#\/home\/orderList,[^]*等待拍摄/)
  expect(newOrders(backend)).toMatchObject([{ status: 'wait_shooting' }])
})
