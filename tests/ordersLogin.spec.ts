import { button, follow, sentTo } from './accountSteps'
import { asCustomer, expect, open, pendingRequests, readToast, remember, test } from './fixtures'

test('the orders tab asks for a login, and shows each customer only their orders', async ({
  backend,
  page,
}) => {
  backend.chain.sessions.set('of-xiaoman', 1).set('of-dachuan', 2)
  await open(page, '/home/orderList')
  await expect(page.getByRole('button', { name: '请先登录' })).toBeVisible()
  expect(backend.requests.filter(({ call }) => call.includes('order_list'))).toEqual([])

  await follow(page, '/home/orderList?x_stream_id=of-xiaoman')
  await expect(page.getByRole('article').first()).toBeVisible()
  await expect(page.getByText('前往查看青禾映-家庭订单')).toBeVisible()
  await page.getByRole('tab', { name: '已关闭' }).click()
  await expect(page.getByText('退款中')).toBeAttached()

  await follow(page, '/home/orderList?x_stream_id=of-dachuan')
  await expect(page.getByText('您还没有已关闭订单')).toBeVisible()
  await expect(page.getByText('前往查看青禾映-家庭订单')).toHaveCount(0)
  await page.getByRole('tab', { name: '待拍摄', exact: true }).click()
  await expect(page.getByText('您还没有待拍摄订单')).toBeVisible()
})

test('without a network, the app does not ask for a login, and loads the orders when it is back', async ({
  backend,
  context,
  page,
}) => {
  await asCustomer(context)
  for (const gateway of ['gateway-1', 'gateway-2', 'business'] as const) backend.breakGateway(gateway)
  await open(page, '/home/orderList')
  const retry = page.getByRole('button', { name: '重新加载' })
  await retry.click()
  await expect(page.getByText('网络异常，请切换网络后重试～')).toBeVisible()
  await expect(page).toHaveTitle('订单')
  await follow(page, '/coupon')
  await expect(page).toHaveTitle('优惠券')
  await expect(retry).toBeVisible()

  // the phone does not report this change, so the app has to detect it
  for (const gateway of ['gateway-1', 'gateway-2', 'business'] as const) backend.mendGateway(gateway)
  await expect(page.getByText('立减券 50元')).toBeVisible()
  await page.goBack()
  await expect(page.getByRole('article').first()).toBeVisible()
})

test('while an order is being made, the tab follows it, but not from another page or after signing out', async ({
  backend,
  context,
  page,
}) => {
  await page.clock.install()
  const pending = pendingRequests(page, type => type === 'fetch')
  await remember(context, { login_token: 'account-1', 'change-newOrders': 'from before a restart' })
  await open(page, '/home/orderList')
  await expect(page.getByRole('article').first()).toBeVisible()
  const requests = () => sentTo(backend, '/order_list').length
  const atFirst = requests()
  await page.clock.runFor(5000)
  await expect.poll(requests).toBeGreaterThan(atFirst)

  await follow(page, '/setting')
  await expect(button(page, '退出登录')).toBeVisible()
  // an unfinished one would be repeated for the visitor
  await expect.poll(() => pending.size).toBe(0)
  const whenLeft = requests()
  await page.clock.runFor(20_000)
  expect(requests(), 'from another page').toBe(whenLeft)
  await button(page, '退出登录').click()
  await readToast(page, '退出成功')
  const atTheEnd = requests()
  await page.clock.runFor(20_000)
  await follow(page, '/storeInfo/110')
  // a refused request would open the login page over this one
  await expect(button(page, /联系电话/)).toBeVisible()
  expect(requests()).toBe(atTheEnd)
})
