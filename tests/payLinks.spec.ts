import { orderBy } from '../backend/data/orderSeed'
import { timeText } from '../backend/data/times'
import { follow, loginBySms } from './accountSteps'
import { atCashier, logInAs, payButton, seeOrdersTab, skipToast } from './checkout'
import { expect, lookAway, open, test } from './fixtures'

test("a group order's deposit and balance are paid at the web cashier", async ({
  context,
  page,
  backend,
}) => {
  await page.clock.install()
  await logInAs(context, 1)
  const link = '/unloginPayment/group/group-deposit'
  const reply = backend.hold('GET /appointment_platform/order/order_other/encode_group_order_detail')
  await open(page, link)
  await reply.arrived
  await expect(page.getByRole('checkbox'), 'the order would push them down').toHaveCount(0)
  reply.release()
  await expect(payButton(page)).toHaveText(/￥1900\s*去支付定金/)
  await expect(page.getByText('小计'), 'with the fee for the place').toHaveText('小计：¥4900')
  await expect(page.getByRole('checkbox', { name: '微信' })).toBeDisabled()
  // a colleague pays the deposit, and the balance is the same amount
  const order = backend.chain.groupOrders.find(({ code }) => code === 'group-deposit')!
  const before = { ...order }
  for (const notice of [() => payButton(page).click(), () => lookAway(page)]) {
    Object.assign(order, {
      payStatus: 'down_payment_pass',
      status: 'wait_shooting',
      balancePaymentMoney: 1900,
    })
    await notice()
    await skipToast(page, '待付款项有变化，请确认后再支付')
    await expect(payButton(page)).toHaveText(/￥1900\s*去支付尾款/)
    Object.assign(order, before)
    await page.reload()
    await expect(payButton(page)).toHaveText(/￥1900\s*去支付定金/)
  }
  await payButton(page).dblclick()
  await atCashier(page, '支付宝', '1900.00', '确认支付')
  await seeOrdersTab(page)
  expect(backend.chain.payCodes.size).toBe(1)

  await open(page, link)
  await expect(payButton(page)).toHaveText(/￥3000\s*去支付尾款/)
  // codes that are closed late would take a new one with them
  const closing = backend.postpone('POST /appointment_platform/order/pay/close_pay_order')
  await payButton(page).click()
  await closing.arrived
  await page.clock.runFor(25_000)
  closing.release()
  await expect(async () => {
    await page.clock.runFor(5000)
    expect(await payButton(page).isEnabled()).toBe(true)
  }).toPass()
  expect(backend.chain.payCodes.size).toBe(1)
  await payButton(page).click()
  await expect(page).toHaveTitle('支付宝')
  await page.goBack()
  await payButton(page).click()
  await atCashier(page, '支付宝', '3000.00', '确认支付')
  await seeOrdersTab(page)
  expect(backend.chain.payments.map(({ amount }) => amount)).toEqual([1900, 3000])

  for (const [address, title] of [
    [link, '支付成功'],
    ['/unloginPayment/group/group-full-check', '支付审核中'],
    ['/unloginPayment/offline/offline-paid', '支付成功'],
    ['/unloginPayment/offline/unknown', '链接已失效'],
    ['/businessPayment?code=business-paid', '订单已支付'],
    ['/payLinkRes/success?type=2', '首款已支付'],
  ]) {
    await page.evaluate(to => (location.hash = to), address)
    await expect(page).toHaveURL(/payLinkRes/)
    await expect(page.getByRole('heading', { name: title })).toBeVisible()
  }
})

test('a link stays open without network, and notices that a colleague has paid', async ({
  context,
  page,
  backend,
}) => {
  const loseNetwork = () => {
    // once for each gateway
    for (const _ of [1, 2]) backend.failOnce('GET /payment_getway/paymentLink/info', { hangUp: true })
  }
  await logInAs(context, 1)
  loseNetwork()
  await open(page, '/businessPayment?code=business')
  await page.getByRole('button', { name: '重新加载' }).click()
  await expect(payButton(page)).toHaveText(/￥5000/)

  const { info } = backend.chain.payLinks.find(({ code }) => code === 'business')!
  info.pay_money = 4500
  await payButton(page).click()
  await expect(page.getByRole('status')).toHaveText('待付款项有变化，请确认后再支付')
  await expect(payButton(page)).toHaveText(/￥4500/)

  info.payment_link_status = 'gateway_checked'
  loseNetwork()
  await payButton(page).click()
  await expect(page.getByRole('status')).toContainText('网络异常')
  await payButton(page).click()
  await expect(page.getByRole('heading', { name: '订单已支付' })).toBeVisible()
  await page.getByRole('button', { name: '返回首页' }).click()
  await expect(page.getByRole('button', { name: '附近门店' })).toBeVisible()
})

test.describe('inside WeChat', () => {
  test.use({ userAgent: 'Mozilla/5.0 (iPhone) MicroMessenger/8.0' })

  test("a link is paid through WeChat's bridge, at once or after a lost or cancelled attempt", async ({
    context,
    page,
    backend,
  }) => {
    await page.clock.install()
    await logInAs(context, 1)
    await context.addInitScript(() => {
      window.WeixinJSBridge = {
        async invoke(_, sign, answer) {
          if (sessionStorage.getItem('cancels')) return answer({ err_msg: 'get_brand_wcpay_request:cancel' })
          const code = (sign as { package: string }).package.replace('prepay_id=', '')
          await fetch('/cashier/pay', { method: 'POST', body: JSON.stringify({ service: 'wx', code }) })
          answer({ err_msg: 'get_brand_wcpay_request:ok' })
        },
      }
    })
    const DO = 'GET /payment_getway/paymentLink/do'
    const attempt = async (toast: string) => {
      await payButton(page).click()
      await skipToast(page, toast)
    }
    const alipay = page.getByRole('checkbox', { name: '支付宝' })

    await open(page, '/gatewayPayment?code=order')
    await expect(page.getByRole('checkbox', { name: '微信' })).toBeChecked()
    backend.loseReply(DO)
    await attempt('支付失败：网络异常')
    await page.evaluate(() => sessionStorage.setItem('cancels', 'yes'))
    await attempt('支付已取消')
    await alipay.click()
    await payButton(page).click()
    await expect(page).toHaveTitle('支付宝')
    await page.goBack()
    await page.evaluate(() => sessionStorage.clear())
    await expect(page.getByRole('checkbox', { name: '微信' })).toBeChecked()
    await attempt('支付成功')
    await expect(page.getByRole('heading', { name: '支付成功' })).toBeVisible()
    expect(backend.requests.filter(({ call }) => call === DO)).toHaveLength(3)
    expect(backend.chain.payments).toEqual([{ orderNum: 'order', amount: 378.9, service: 'wx' }])

    // a company's order is paid by its number
    await open(page, '/unloginPayment/group/group-deposit')
    await payButton(page).click()
    const deposit = { orderNum: 'QHG8001', amount: 1900, service: 'wx' }
    await expect.poll(() => backend.chain.payments.at(-1)).toEqual(deposit)
  })
})

test('a payment link logs the customer in and opens the cashier once, which ignores the amount in the link', async ({
  page,
  backend,
}) => {
  const { chain } = backend
  const order = chain.orders.find(({ userId, status }) => userId === 1 && status === 'submitted')!
  const orders = encodeURIComponent(
    JSON.stringify([{ orderNum: order.orderNo, payAmount: 0.01, orderType: 'order' }]),
  )
  chain.sessions.set('hers', 1).set('his', 2)

  await page.goto(`/cashier/startapp?page=p&query=${encodeURIComponent(`payOrders=${orders}&xStreamId=his`)}`)
  await expect(page.getByRole('alert')).toHaveText('这不是您的订单，不能支付')
  await expect(page.getByRole('button', { name: '确认支付' })).toBeDisabled()

  await open(page, `/repayment?payOrders=${orders}&isSplit=false&xStreamId=hers`)
  await atCashier(page, '支付宝', order.realMoney.toFixed(2), '确认支付')
  await seeOrdersTab(page)
  expect(order.status).toBe('wait_shooting')

  // a customer who is logged in, with goods that gift cards have paid
  const shoot = orderBy(chain, 'goods')
  const [goods] = shoot.retailOrders!
  shoot.createdAt = timeText(Date.now())
  Object.assign(goods, { status: 'submitted', giftMoney: { own: goods.realMoney } })
  backend.loseReply('POST /appointment_platform/order/pay/zero_pay')
  const free = JSON.stringify([{ orderNum: goods.orderNo, payAmount: 0, orderType: 'retail_order' }])
  // encoded twice
  await follow(page, `/repayment?payOrders=${encodeURIComponent(encodeURIComponent(free))}`)
  await expect(page.getByRole('status').filter({ hasText: '支付成功' })).toBeVisible()

  await open(page, '/repayment?payOrders=%7Bbroken')
  await expect(page.getByRole('status')).toHaveText('支付链接已失效')
})

test('a payment link whose login has expired is paid with the own one', async ({ page, backend }) => {
  await page.clock.install()
  const order = backend.chain.orders.find(({ userId, status }) => userId === 1 && status === 'submitted')!
  const orders = [{ orderNum: order.orderNo, payAmount: order.realMoney, orderType: 'order' }]
  const link = `/repayment?payOrders=${encodeURIComponent(JSON.stringify(orders))}&xStreamId=expired`
  const amount = order.realMoney.toFixed(2)

  await open(page, link)
  await loginBySms(page, '13800000001')
  await atCashier(page, '支付宝', amount, '取消')
  await seeOrdersTab(page)

  // now the customer is logged in
  await open(page, link)
  await atCashier(page, '支付宝', amount, '确认支付')
  await seeOrdersTab(page)
})
