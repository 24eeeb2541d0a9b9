import type { Page, Route } from '@playwright/test'
import { billsOf, payBills } from '../backend/data/bills'
import { newCard } from '../backend/data/cards'
import { balanceOf } from '../backend/data/customers'
import { orderBy } from '../backend/data/orderSeed'
import { STAFF_LINK_TOKEN } from '../backend/data/staffRules'
import type { Backend } from '../backend/server'
import { placesLeft, timesOf } from '../backend/data/schedule'
import { DAY, dateText, MINUTE, nextWeekday, timeText } from '../backend/data/times'
import { beijingMoment } from '../src/core/time'
import { button, follow } from './accountSteps'
import { bookingOf } from './bookings'
import {
  atCashier,
  bookFromProduct,
  chooseDay,
  chooseMonday,
  MONDAY,
  takeSlot,
  CREATE,
  customerBy,
  logInAs,
  newOrders,
  payButton,
  seeOrdersTab,
  skipToast,
  toCheckout,
} from './checkout'
import {
  expect,
  lookAway,
  open,
  openRestored,
  pendingRequests,
  remember,
  stopClock,
  tapTwice,
  test,
} from './fixtures'

const VOUCHERS = 'POST /appointment_platform/user/preferential'
const SETTLE = 'POST /appointment_platform/order/pay/zero_pay'
const BEST_PRICE = '您已享有最佳优惠，请下单'
const giftCardSwitch = (page: Page) => page.getByRole('switch', { name: '使用礼品卡支付' })
const couponRow = (page: Page) => page.getByRole('button', { name: /^优惠券/ })
const card = (page: Page, name: string) => page.getByRole('article', { name })

/** 城西店 shoots only the first one, so a time there leaves the other one open. */
async function bookTwoFromCart(page: Page) {
  await open(page, '/')
  await page.getByRole('button', { name: '购物车 6' }).click()
  for (const name of ['职业形象照', '情侣日常'])
    await page.getByRole('listitem').filter({ hasText: name }).getByRole('checkbox').check()
  await page.getByRole('button', { name: '去预约' }).click()
}

test.beforeEach(({ page }) => page.clock.install())

test('a customer who cancels at the cashier can pay later, and only once @tokyo', async ({
  context,
  page,
  backend,
}) => {
  await logInAs(context, 1)
  // loaded before the booking, although it failed at the start
  backend.failOnce('POST /appointment_platform/product/product_discount/get_city_product_discount')
  await open(page, '/prodDetail/blue/1004')
  // three more photos, 40 yuan each
  await bookFromProduct(page, '加修 3 张')
  await skipToast(page, BEST_PRICE)
  await page.getByLabel('称呼:').fill('小满的妈妈')
  await giftCardSwitch(page).click()

  // the customer's data and choices stay while the coupons are open
  await couponRow(page).click()
  await page.getByRole('button', { name: '不使用优惠券' }).click()
  await expect(couponRow(page)).toContainText('有可用优惠券')
  await expect(payButton(page)).toContainText('￥319')
  await payButton(page).click()
  await atCashier(page, '微信支付', '319.00', '取消')
  await seeOrdersTab(page)
  expect(newOrders(backend)).toMatchObject([
    { status: 'submitted', shooter: { userName: '小满的妈妈' }, lines: [{ extraPhotos: 3 }] },
  ])

  await page.getByRole('button', { name: '首页' }).click()
  await page.getByRole('button', { name: '等待支付，去处理' }).click()
  await expect(page.getByRole('timer')).toContainText(/(29分\d\d|30分00)秒/)
  await page.getByRole('checkbox', { name: '支付宝' }).check()
  await payButton(page).dblclick()
  await atCashier(page, '支付宝', '319.00', '确认支付')
  await seeOrdersTab(page)
  const [{ orderNo, status }] = newOrders(backend)
  expect(status).toBe('wait_shooting')
  expect(backend.chain.payments).toEqual([{ orderNum: orderNo, amount: 319, service: 'alipay' }])

  // an old link to the payment
  await page.evaluate(to => (location.hash = to), `/repayment/${orderNo}`)
  await seeOrdersTab(page)
})

test('an order that the payment service reports late turns into a paid one while the customer looks', async ({
  context,
  page,
  backend,
}) => {
  const { chain } = backend
  await logInAs(context, 12)
  // opening the orders loads the app anew
  await open(page, '/lobby')
  await openRestored(page, '/privateDesk')
  await toCheckout(page, backend, [bookingOf(chain, 100401)])
  await payButton(page).click()
  // the stand-in's cashier reports a payment at once
  await page.getByRole('button', { name: '取消' }).click()
  await seeOrdersTab(page)
  const [{ orderNo }] = newOrders(backend)
  const order = page.getByRole('article', { name: `订单 ${orderNo}` })
  await expect(order).toContainText('待付款')
  payBills(chain, billsOf(chain, [{ orderNum: orderNo, orderType: 'order' }], 12), 'wx')
  await page.clock.runFor(10_000)
  await expect(order).toContainText('等待拍摄')
  // until the orders no longer load by themselves
  await page.clock.runFor(10_000)
  await page.getByRole('tab', { name: '待拍摄 1' }).click()
  await expect(order).toBeVisible()
})

test('a double tap that closes a sheet does not also tap the button to pay below', async ({
  backend,
  context,
  page,
}) => {
  await logInAs(context, 1)
  await toCheckout(page, backend, [bookingOf(backend.chain, 100401)])
  await button(page, '预约须知').click()
  const close = button(page, '我知道了')
  // waits until the sheet stands still
  await close.click({ trial: true })
  const { x, y, width, height } = (await close.boundingBox())!
  const place = { x: x + 0.8 * width, y: y + height / 2 }
  const finger = await context.newCDPSession(page)
  await stopClock(page)
  await page.touchscreen.tap(place.x, place.y)
  // the second tap begins while the sheet is closing, and ends when it is gone
  await finger.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [place] })
  await page.clock.runFor(50)
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await finger.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
  await page.clock.resume()
  await button(page, '预约须知').click()
  await expect(close).toBeVisible()
  expect(newOrders(backend)).toEqual([])
})

test('a cart in two stores is paid with coupons, gift cards and WeChat', async ({
  context,
  page,
  backend,
}) => {
  await logInAs(context, 1)
  await bookTwoFromCart(page)
  await chooseMonday(page)
  await takeSlot(page, '城西店')
  await expect(page.getByRole('article', { name: '城西店' })).toHaveCount(0)
  await chooseMonday(page)
  await takeSlot(page, '湖畔店')

  // 229 + 50 for styling + 39.9 for a frame - 30 - 50, and 329 - 40 - 20, less 300 from gift cards
  await expect(payButton(page)).toContainText('￥207.90')
  await expect(page.getByRole('navigation', { name: '门店' })).toContainText('门店 1/2')
  await expect(page.getByRole('button', { name: '咨询门店' })).toHaveCount(1)

  await couponRow(page).first().click()
  await expect(card(page, '老朋友见面礼').getByRole('img', { name: '已选择' })).toBeVisible()
  await expect(card(page, '形象照立减券').getByRole('checkbox')).toBeChecked()
  await page.getByRole('button', { name: '确定选择' }).click()
  await page.route('**/create_multi_order', async route => {
    const response = await route.fetch()
    const body = (await response.text()).replaceAll(/"storeId":(\d+)/g, '"storeId":"$1"')
    await route.fulfill({ response, body })
  })
  await payButton(page).click()
  await atCashier(page, '微信支付', '207.90', '确认支付')
  await seeOrdersTab(page)

  expect(newOrders(backend).map(({ status, discounts }) => [status, discounts?.couponId])).toEqual([
    ['wait_shooting', 7001],
    ['wait_shooting', 7003],
  ])
  expect(newOrders(backend)[0].retailOrders).toMatchObject([{ status: 'paid', realMoney: 39.9 }])
  expect(customerBy(backend, 1).cart.map(({ shopCartId }) => shopCartId)).not.toContain(1)
  const events = (name: string) =>
    backend.events.filter(({ event }) => event === name).map(({ properties }) => properties)
  const [order_num, other] = newOrders(backend).map(({ orderNo }) => orderNo)
  expect(events('submitOrder')).toMatchObject([
    { is_success: true, order_num, store_id: 102, coupon_real_discount: 50, card_amount: 238.9 },
    { is_success: true, order_num: other, store_id: 101, order_discount: 60, card_amount: 61.1 },
  ])
  expect(events('reservationDetail')[0]).toMatchObject({ original_price: 318.9, present_price: 238.9 })
  expect(events('create_order_user_birthday')).toMatchObject([{ birth: '1996-05-21' }])
})

test('after a change of time, checkout has the same form, and pays in the same way', async ({
  context,
  page,
}) => {
  await logInAs(context, 1)
  await open(page, '/prodDetail/blue/1004')
  await bookFromProduct(page)
  const name = page.getByRole('textbox', { name: '称呼' })
  await name.fill('王小明')
  await giftCardSwitch(page).click()
  await page.getByRole('checkbox', { name: '支付宝' }).check()
  const seeSameChoice = async (amount: string) => {
    await expect(payButton(page)).toContainText(amount)
    await expect(name).toHaveValue('王小明')
    await expect(page.getByRole('checkbox', { name: '支付宝' })).toBeChecked()
  }
  await seeSameChoice('￥149')

  await page.goBack()
  await takeSlot(page, '湖畔店', '15:00')
  await seeSameChoice('￥149')
})

test('a shoot that gift cards have paid is booked; its goods can be paid later, alone', async ({
  context,
  page,
  backend,
}) => {
  await logInAs(context, 1)
  // 199 for the shoot, and 10 of the 39.9 for a frame
  customerBy(backend, 1).giftCards = [newCard(209, 'store')]
  await open(page, '/')
  await page.getByRole('button', { name: '购物车 6' }).click()
  await page.getByRole('listitem').filter({ hasText: '职业形象照' }).getByRole('checkbox').check()
  await page.getByRole('button', { name: '去预约' }).click()
  await chooseMonday(page)
  await takeSlot(page, '湖畔店')
  await payButton(page).click()
  await atCashier(page, '微信支付', '29.90', '取消')
  await seeOrdersTab(page)

  const [order] = newOrders(backend)
  expect(order.status).toBe('wait_shooting')
  const booked = card(page, `订单 ${order.orderNo}`)
  const unpaid = booked.getByRole('region', { name: '未付款的商品' })
  await expect(unpaid).toContainText(/(29:\d\d|30:00) 待付款.*原木相框/s)
  await booked.getByRole('button', { name: '去付款' }).click()
  await payButton(page).click()
  await atCashier(page, '微信支付', '29.90', '确认支付')
  await seeOrdersTab(page)
  await expect(booked).toContainText('原木相框')
  await expect(unpaid).toHaveCount(0)
  await expect(booked.getByRole('button', { name: '去付款' })).toHaveCount(0)
  expect(order.retailOrders).toMatchObject([{ status: 'paid' }])
})

test('the customer redeems codes, exchanges a card, and pays with gift cards', async ({
  context,
  page,
  backend,
}) => {
  await logInAs(context, 1)
  await toCheckout(page, backend, [bookingOf(backend.chain, 100403)])
  await skipToast(page, BEST_PRICE)
  await couponRow(page).click()
  const redeem = async (code: string) => {
    await page.getByPlaceholder('请输入兑换码').fill(code)
    await page.getByRole('button', { name: '兑换', exact: true }).click()
  }
  // each of these works, but its answer is lost
  for (const call of [`${VOUCHERS}/bind_preferential_code`, `${VOUCHERS}/replace_product_card`, SETTLE])
    backend.loseReply(call)
  await redeem('OLDCARD')
  await page.getByRole('radio', { name: /等值虚拟礼品卡/ }).check()
  await page.getByRole('button', { name: '确认', exact: true }).click()
  await skipToast(page, '更换成功，请前往礼品卡进行查看')
  await redeem('GIFT40')
  await skipToast(page, '兑换成功')
  await page.getByRole('button', { name: '立即查看' }).click()
  await card(page, '朋友送的四十元').getByRole('heading').click()
  await page.getByRole('button', { name: '确定选择' }).click()

  await skipToast(page, BEST_PRICE)
  await expect(couponRow(page)).toContainText('-¥40')
  await expect(page.getByText('总余额：¥468.00')).toBeVisible()
  await payButton(page).click()
  await skipToast(page, '支付成功')
  await expect(page.getByRole('heading', { name: '预约成功' })).toBeVisible()
  await page.getByRole('dialog', { name: '职场魅力' }).getByRole('button', { name: '稍后填写' }).click()
  await expect(page.getByRole('img', { name: '门店微信群' })).toBeVisible()
  expect(newOrders(backend)).toMatchObject([{ status: 'wait_shooting', giftMoney: { own: 299 } }])

  await page.evaluate(() => (location.hash = '/payment'))
  await expect(page.getByText('还没有要预约的产品')).toBeVisible()
})

/** Free times of a store on the page below checkout. */
const freeTimes = (page: Page, store: string) => card(page, store).getByRole('button', { name: /^\d\d:\d\d/ })

test('checkout updates a price that the back end has refused, after a discount or the price itself has changed @tokyo', async ({
  context,
  page,
  backend,
}) => {
  await logInAs(context, 1)
  const { discounts } = backend.chain
  discounts[0].discountStartTime = timeText(Date.now() + 3_600_000)
  await open(page, '/prodDetail/blue/1004')
  await bookFromProduct(page)
  const expectPrice = async (price: string) => {
    await skipToast(page, BEST_PRICE)
    await giftCardSwitch(page).uncheck()
    await expect(payButton(page)).toContainText(price)
  }
  const pending = pendingRequests(page, type => type === 'fetch')
  const chooseTimeAgain = async () => {
    await payButton(page).click()
    await skipToast(page, '价格有变化，请返回重新选择')
    // the new prices count from the next choice of a time
    await expect.poll(() => pending.size).toBe(0)
    await page.goBack()
    await takeSlot(page, '湖畔店')
  }
  // 229 less the coupon's 50
  await expectPrice('￥179')
  discounts[0].discountStartTime = timeText(Date.now() - 60_000)
  await chooseTimeAgain()
  await expectPrice('￥149')
  discounts.length = 0
  await chooseTimeAgain()
  await expectPrice('￥179')
  for (const style of backend.chain.products.find(({ spuId }) => spuId === 1004)!.variants) style.price += 20
  await chooseTimeAgain()
  await expectPrice('￥199')
  await payButton(page).click()
  await atCashier(page, '微信支付', '199.00', '确认支付')
})

test('checkout uses a coupon received after the login and warns once about its value; a taken time disappears', async ({
  context,
  page,
  backend,
}) => {
  const { chain } = backend
  const wallet = page.waitForResponse(/preferential_cards/)
  await logInAs(context, 1)
  await open(page, '/prodDetail/blue/1004')
  await wallet
  const stopUsage = timeText(Date.now() + 86_400_000)
  customerBy(backend, 1).coupons.push({ couponId: 7999, name: '五百元立减券', discount: 500, stopUsage })
  await bookFromProduct(page)
  await skipToast(page, BEST_PRICE)
  await expect(couponRow(page)).toContainText('-¥199')

  const warning = page.getByRole('dialog', { name: '提示' })
  await tapTwice(button(page, /去支付/))
  await warning.getByRole('button', { name: '取消' }).click()
  await expect(warning).toHaveCount(0)

  const store = chain.stores.find(({ storeName }) => storeName === '湖畔店')!
  const [order] = chain.orders
  while (placesLeft(chain, store, MONDAY, '14:00'))
    chain.orders.push({
      ...order,
      storeId: store.storeId,
      status: 'wait_shooting',
      reserveTime: `${MONDAY} 14:00`,
    })
  await page.getByLabel('称呼:').fill('小满的妈妈')
  await payButton(page).click()
  await warning.getByRole('button', { name: '继续支付' }).click()
  await skipToast(page, '这个时间刚刚被约走了，请换一个时间')
  await page.goBack()
  await expect(freeTimes(page, '湖畔店').filter({ hasText: '14:00' })).toHaveCount(0)
  await expect(page.getByText('已预约')).toHaveCount(0)
  expect(newOrders(backend)).toEqual([])

  await takeSlot(page, '湖畔店', '10:00')
  await expect(page.getByLabel('称呼:')).toHaveValue('小满的妈妈')
})

test('after a refused order, the customer chooses a time for each booking again', async ({
  context,
  page,
  backend,
}) => {
  await logInAs(context, 1)
  await bookTwoFromCart(page)
  const take = async (store: string) => {
    await chooseMonday(page)
    await takeSlot(page, store)
  }
  await take('城西店')
  await expect(card(page, '城西店')).toHaveCount(0)
  await take('湖畔店')
  await expect(payButton(page)).toContainText('￥207.90')
  backend.failOnce(CREATE, { message: '这个时间刚刚被约走了' })
  await payButton(page).click()
  await skipToast(page, '这个时间刚刚被约走了')

  await page.goBack()
  await take('湖畔店')
  await expect(card(page, '城西店')).toBeVisible()
  await take('城西店')
  await expect(payButton(page)).toContainText('￥207.90')
})

test('in the morning, checkout names the booking whose time has passed, and only that one is chosen again', async ({
  context,
  page,
  backend,
}) => {
  // without the notice for weekends, which tomorrow may belong to
  backend.answer('POST /bsc-support/reservationResource/getReservationResource', () => [])
  await logInAs(context, 1)
  await bookTwoFromCart(page)
  const tomorrow = dateText(Date.now() + DAY)
  await chooseDay(page, tomorrow)
  await takeSlot(page, '城西店', '10:00')
  await expect(card(page, '城西店')).toHaveCount(0)
  await chooseMonday(page)
  await takeSlot(page, '湖畔店')
  await expect(payButton(page)).toBeVisible()

  const morning = beijingMoment(`${tomorrow} 10:01`)
  backend.answer('GET /core_gear/util/getServerTime', () => morning * 1000)
  await lookAway(page, morning - Date.now())
  await skipToast(page, '城西店的时间已过，请重新选择')
  await expect(page.getByText('这个时间已过，请重新选择')).toHaveCount(1)
  await page.getByRole('button', { name: '返回重新选择' }).click()
  const newToday = page.getByRole('button', { name: new RegExp(`^${tomorrow} 周`) })
  await expect(newToday).toHaveAttribute('aria-pressed', 'true')
  await chooseMonday(page)
  await takeSlot(page, '城西店')
  await expect(payButton(page)).toContainText('￥207.90')
})

test("an employee's booking has a special discount and no coupons", async ({ page, backend }) => {
  await open(page, `/reservation?ruleId=1&x_stream_id=${STAFF_LINK_TOKEN}&traceId=t1`)
  await page.getByRole('button', { name: '查看其它日期' }).click()
  await page.getByRole('dialog').getByRole('button', { name: MONDAY }).click()
  for (const name of ['确认时间', '14:00', '确认'])
    await page.getByRole('button', { name, exact: true }).click()
  await skipToast(page, BEST_PRICE)
  await expect(couponRow(page)).toHaveCount(0)
  await giftCardSwitch(page).click()
  await page.getByRole('checkbox', { name: '支付宝' }).check()
  await payButton(page).click()
  await atCashier(page, '支付宝', '209.00', '确认支付')
  await seeOrdersTab(page)
  expect(backend.requests.find(({ call }) => call === CREATE)?.data).toMatchObject({
    channel: 1,
    platform: 'wx_live',
    orders: [{ localLiveInfo: { traceId: 't1' } }],
  })
})

test("a product from a store's page is ordered with the store's discount", async ({
  context,
  page,
  backend,
}) => {
  await logInAs(context, 1)
  await open(page, '/prodDetail/blue/1004/1004/101')
  await button(page, '立即预约').click()
  await page.getByRole('dialog').getByRole('button', { name: '确定' }).click()
  await chooseMonday(page)
  await button(page, '14:00').click()
  await button(page, '确定').click()
  await payButton(page).click()
  await expect.poll(() => newOrders(backend)).toMatchObject([{ storeId: 101, discounts: { rules: 30 } }])
})

test('a student books a pregnancy shoot for herself and enters the week', async ({
  context,
  page,
  backend,
}) => {
  await logInAs(context, 12)
  await toCheckout(page, backend, [bookingOf(backend.chain, 101001)])
  await skipToast(page, BEST_PRICE)
  await expect(page.getByText('核验身份')).toBeVisible()
  await expect(page.getByRole('checkbox', { name: '非本人拍摄' })).toBeHidden()
  await payButton(page).click()
  await skipToast(page, '请选择您的孕周')
  await page.getByLabel('孕周:').click()
  await page.getByRole('dialog', { name: '孕周' }).getByRole('button', { name: '确定' }).click()
  await payButton(page).click()
  await expect(page).toHaveTitle('微信支付')
  expect(backend.requests.find(({ call }) => call === CREATE)?.data).toMatchObject({
    userInfo: { gestationalWeek: '1' },
    orders: [{ note: '孕周1周' }],
  })
})

test("the family line's pages pass the purchase and receive the chosen coupon through the storage", async ({
  context,
  page,
  backend,
}) => {
  const { products, nodes } = bookingOf(backend.chain, 100401)
  const submitOrderCouponCalc = { shopCartInfo: products, nodeMap: nodes, canUseCouponIds: [7003] }
  await remember(context, { login_token: 'account-1', submitOrderCouponCalc })
  await open(page, '/couponSelector/choose?from=familyReserve')
  await expect(card(page, '老朋友见面礼').getByRole('img', { name: '已选择' })).toBeVisible()
  await card(page, '形象照立减券').getByRole('heading').click()
  await page.getByRole('button', { name: '确定选择' }).click()
  const stored = await page.evaluate(() => ({ ...localStorage }))
  expect(JSON.parse(JSON.parse(stored.choosedCoupon).value)).toEqual({ couponId: '7001', unUse: false })
  expect(stored).not.toHaveProperty('submitOrderCouponCalc')
})

test('two customers order the last free time: one gets it, the other keeps coupon and money and books another', async ({
  browser,
  context,
  page,
  backend,
}) => {
  const { chain } = backend
  const day = nextWeekday(6, 2)
  const store = chain.stores[0]
  const time = `${day} ${timesOf(store).find(time => placesLeft(chain, store, day, time) === 1)}`
  const other = await (await browser.newContext({ baseURL: backend.url })).newPage()
  await Promise.all([logInAs(context, 11), logInAs(other.context(), 14)])
  await Promise.all(
    [page, other].map(each => toCheckout(each, backend, [bookingOf(chain, 100701, { time })])),
  )

  await other.getByRole('dialog', { name: '账号异常提醒' }).getByRole('button', { name: '我已知晓' }).click()
  await payButton(other).click()
  await expect(other).toHaveTitle('微信支付')
  await other.context().close()

  await expect(page.getByText('不可用余额：￥300.00')).toBeVisible()
  await page.clock.fastForward(2000)
  await payButton(page).click()
  await skipToast(page, '这个时间刚刚被约走了，请换一个时间')
  expect(newOrders(backend).map(({ userId }) => userId)).toEqual([14])

  await page.getByRole('button', { name: '返回重新选择' }).click()
  await expect(page).toHaveTitle('Private desk')
  await toCheckout(page, backend, [bookingOf(chain, 100701)])
  await skipToast(page, BEST_PRICE)
  await payButton(page).click()
  // 299 less the coupon's 60 and her own 100, without the company's money
  await atCashier(page, '微信支付', '139.00', '取消')
})

const LIST = 'GET /appointment_platform/order/order/order_list'
const CLEAN_UP = 'DELETE /bsc-guide/shopCart/shopCart'

const lose = {
  request: (backend: Backend, call: string) => backend.failOnce(call, { hangUp: true }),
  reply: (backend: Backend, call: string) => backend.loseReply(call),
}

/** A failure planned before checkout opens; `during` runs after the tap on the pay button. */
interface Failure {
  plan?: (backend: Backend) => void
  /** Fails until checkout shows an error. Once is not enough, since reads are repeated. */
  loading?: { address: string; losesReply: boolean }
  during?: (page: Page, backend: Backend) => Promise<unknown>
}

function reloadWhileHeld(call: string): Failure {
  let held: ReturnType<Backend['hold']>
  return {
    plan: backend => (held = backend.hold(call)),
    async during(page) {
      await held.arrived
      await page.reload()
      held.release()
    },
  }
}

/** The app gives up after 20 s, and the customer is about to try again. */
function madeLate(call: string): Failure {
  let late: ReturnType<Backend['postpone']>
  return {
    plan: backend => (late = backend.postpone(call)),
    async during(page) {
      await late.arrived
      await page.clock.runFor(25_000)
      late.release()
    },
  }
}

/** The restarted app must not offer to order again yet. */
function reloadBeforeCreation(): Failure {
  let late: ReturnType<Backend['postpone']>
  return {
    plan: backend => (late = backend.postpone(CREATE)),
    async during(page) {
      await late.arrived
      await page.reload()
      await expect(page.getByText('正在确认上一个订单')).toBeVisible()
      late.release()
    },
  }
}

/** The reply is lost, and the customer pays on another phone before this one asks for the order. */
function paidElsewhere(): Failure {
  let search: ReturnType<Backend['postpone']>
  return {
    plan(backend) {
      backend.loseReply(CREATE)
      search = backend.postpone(LIST)
    },
    async during(_, backend) {
      await search.arrived
      const orderNum = newOrders(backend)[0].orderNo
      payBills(backend.chain, billsOf(backend.chain, [{ orderNum, orderType: 'order' }], 1), '礼品卡')
      search.release()
    },
  }
}

/** The customer opens checkout again before the order is made, and then chooses to see the order. */
function openedAgain(): Failure {
  let held: ReturnType<Backend['hold']>
  return {
    plan: backend => (held = backend.hold(CREATE)),
    async during(page, backend) {
      await held.arrived
      await page.goBack()
      await toCheckout(page, backend, [bookingOf(backend.chain, 100401, { shopCartId: 1 })], 'cart')
      held.release()
      await page.getByRole('dialog', { name: '提示' }).getByRole('button', { name: '查看订单' }).click()
    },
  }
}

/** It must not pass for the new order, which has not arrived. */
function lostBesideOlder(): Failure {
  return {
    plan(backend) {
      const { storeId, reserveTime } = bookingOf(backend.chain, 100401)
      const older = orderBy(backend.chain, 'unpaid')
      const lines = older.lines.map(line => ({ ...line, skuId: 100401 }))
      Object.assign(older, { storeId, reserveTime, lines })
      lose.request(backend, CREATE)
    },
  }
}

const LOADING = { form: '**/form_content', coupons: '**/preferential_cards', balance: '**/giftCard/info' }

const FAILURES: Record<string, Failure> = { 'only a double tap': {} }
for (const [what, plan] of Object.entries(lose)) {
  for (const [name, address] of Object.entries(LOADING))
    FAILURES[`lost ${what} of the ${name}`] = { loading: { address, losesReply: what === 'reply' } }
  FAILURES[`lost ${what} of the creation`] = { plan: backend => plan(backend, CREATE) }
  FAILURES[`lost reply of the creation, and lost ${what} of the search for its orders`] = {
    plan: backend =>
      [CREATE, LIST, LIST].forEach((call, index) => (index ? plan : lose.reply)(backend, call)),
  }
  FAILURES[`lost ${what} of the cart's clean-up`] = { plan: backend => plan(backend, CLEAN_UP) }
  FAILURES[`lost ${what} of the settling`] = { plan: backend => plan(backend, SETTLE) }
}
for (const [name, call] of Object.entries({
  creation: CREATE,
  "cart's clean-up": CLEAN_UP,
  settling: SETTLE,
}))
  FAILURES[`page reloaded during the ${name}`] = reloadWhileHeld(call)
for (const [name, call] of Object.entries({ creation: CREATE, "cart's clean-up": CLEAN_UP }))
  FAILURES[`${name} that the back end carries out late`] = madeLate(call)

FAILURES['page reloaded before the creation'] = reloadBeforeCreation()
FAILURES['order paid on another phone'] = paidElsewhere()
FAILURES['checkout opened again during the creation'] = openedAgain()
FAILURES['lost request beside an older order for the same'] = lostBesideOlder()

test('after any lost request or reply, a booking becomes one order that is paid once', async ({
  context,
  page,
  backend,
}) => {
  test.setTimeout(300_000)
  await logInAs(context, 1)
  const { chain } = backend
  const seed = structuredClone({ customers: chain.customers, orders: chain.orders })

  for (const [name, { plan, loading, during }] of Object.entries(FAILURES))
    await test.step(name, async () => {
      Object.assign(chain, structuredClone(seed), { payments: [] })
      const booking = bookingOf(chain, 100401, { shopCartId: 1 })
      await page.goto('about:blank')
      plan?.(backend)
      if (loading)
        await page.route(loading.address, async route => {
          if (loading.losesReply) await route.fetch()
          await route.abort()
        })
      await toCheckout(page, backend, [booking], 'cart')
      const retry = page.getByRole('button', { name: '重新加载' })
      if (loading) await expect(retry).toBeVisible()
      await page.unrouteAll({ behavior: 'wait' })

      // the customer keeps trying until the app shows the order
      let interrupt = during
      await expect(async () => {
        // not while the browser moves in its history, which the app would give up
        if (await page.getByRole('status').isVisible()) await page.clock.fastForward(2000)
        const pay = payButton(page).and(page.locator('[aria-busy=false]'))
        if (/orderList|success/.test(page.url())) return
        if (await retry.isVisible()) await retry.dispatchEvent('click')
        else if (await pay.and(page.locator(':enabled')).isVisible()) {
          await pay.evaluate((button: HTMLElement) => [button.click(), button.click()])
          await interrupt?.(page, backend)
          interrupt = undefined
        }
        throw new Error(`still at ${page.url()}`)
      }).toPass({ intervals: [50], timeout: 20_000 })

      const orders = newOrders(backend)
      expect(orders).toMatchObject([{ giftMoney: { own: 209 }, discounts: { couponId: 7001 } }])
      expect(chain.payments).toHaveLength(orders[0].status === 'submitted' ? 0 : 1)
      expect(balanceOf(customerBy(backend, 1)).giftCardMoney).toBe(300 - 209)
      await expect.poll(() => customerBy(backend, 1).cart.map(entry => entry.shopCartId)).not.toContain(1)
      expect(backend.missedFailures()).toEqual([])
      // the next step begins on a new phone
      await page.evaluate(() => localStorage.clear())
    })
})

test('a bill that fails to load again stays, and can be paid when the network is back', async ({
  context,
  page,
  backend,
}) => {
  await logInAs(context, 1)
  await toCheckout(page, backend, [bookingOf(backend.chain, 100401)])
  await page.getByLabel('称呼:').fill('小满的妈妈')
  await page.route(LOADING.form, route => route.abort())
  const failure = page.waitForEvent('requestfailed')
  await lookAway(page)
  await failure
  await expect(payButton(page)).toHaveAttribute('aria-busy', 'false')
  await expect(page.getByLabel('称呼:')).toHaveValue('小满的妈妈')
  await page.unroute(LOADING.form)
  // the first tap only loads the bill again, since gift cards could pay more now than the customer sees
  const form = page.waitForResponse(LOADING.form)
  await payButton(page).click()
  await form
  await expect(payButton(page)).toHaveAttribute('aria-busy', 'false')
  expect(newOrders(backend)).toEqual([])
  await payButton(page).click()
  await expect.poll(() => newOrders(backend)).toMatchObject([{ shooter: { userName: '小满的妈妈' } }])
})

test('who has left a slow checkout is asked before the same is ordered again, and keeps the other shoots', async ({
  context,
  page,
  backend,
}) => {
  // neither coupons nor notes
  backend.answer('GET /appointment_platform/user/coupon/preferential_cards', () => null)
  backend.answer('POST /bsc-support/config/getCommonConfigs', () => null)
  await logInAs(context, 1)
  const [booking, other] = [100401, 100701].map((skuId, index) =>
    bookingOf(backend.chain, skuId, { shopCartId: index + 1 }),
  )
  await toCheckout(page, backend, [booking], 'cart')
  const slow = new Promise<Route>(resolve => void page.route('**/create_multi_order', resolve, { times: 1 }))
  await payButton(page).click()
  const creation = await slow
  await page.goBack()
  // the first time is taken by the order that the customer does not know of
  const both = {
    ...booking,
    reserveTime: booking.reserveTime.replace(/..:/, '16:'),
    products: [...booking.products, ...other.products],
    nodes: { ...booking.nodes, ...other.nodes },
  }
  await toCheckout(page, backend, [both], 'cart')
  await expect(page.getByRole('status')).toHaveText('正在确认上一个订单')
  await expect(payButton(page)).toBeHidden()
  await lookAway(page)
  await page.goBack()
  await toCheckout(page, backend, [both], 'cart')
  await creation.continue()

  const question = page.getByRole('dialog', { name: '提示' })
  await expect(question).toContainText(`湖畔店 ${booking.reserveTime.slice(0, 16)} 等待拍摄`)
  await page.goBack()
  await expect(page).toHaveTitle('Private desk')
  await expect(question).toHaveCount(0)
  await toCheckout(page, backend, [both], 'cart')
  await question.getByRole('button', { name: '查看订单' }).click()
  await expect(page).toHaveTitle('预约信息')

  await page.goBack()
  await expect(page.getByText('生日纪念照')).toBeVisible()
  const cartOf = () => customerBy(backend, 1).cart.map(({ shopCartId }) => shopCartId)
  expect(cartOf()).not.toContain(1)
  expect(cartOf()).toContain(2)
  await payButton(page).click()
  await expect
    .poll(() => newOrders(backend).map(({ lines }) => lines.map(({ skuId }) => skuId)))
    .toEqual([[100701], [100401]])
  await expect(page).toHaveTitle('微信支付')
})

test('after a look at the order, another time for the other shoots does not bring the ordered one back', async ({
  context,
  page,
  backend,
}) => {
  await logInAs(context, 1)
  await toCheckout(page, backend, [bookingOf(backend.chain, 100401, { shopCartId: 1 })], 'cart')
  const creation = backend.hold(CREATE)
  await payButton(page).click()
  await creation.arrived
  await bookTwoFromCart(page)
  creation.release()
  await chooseMonday(page)
  await takeSlot(page, '湖畔店')
  await page.getByRole('button', { name: '查看订单' }).click()
  await expect(page).toHaveTitle('预约信息')
  await page.goBack()
  await expect(payButton(page)).toBeVisible()
  await page.goBack()
  await takeSlot(page, '湖畔店', '16:00')
  await payButton(page).click()
  await expect(page).toHaveTitle('微信支付')
  expect(newOrders(backend).map(({ lines }) => lines.map(({ skuId }) => skuId))).toEqual([[100801], [100401]])
})

for (const [state, status] of [
  ['holds', 'wait_shooting'],
  ['is cancelled', 'canceled'],
] as const)
  test(`who has left a slow checkout finds the order on the orders tab, and can book again when it ${state}`, async ({
    context,
    page,
    backend,
  }) => {
    await logInAs(context, 1)
    const booking = bookingOf(backend.chain, 100401)
    await toCheckout(page, backend, [booking])
    const creation = backend.postpone(CREATE)
    await payButton(page).click()
    await creation.arrived
    await page.goBack()
    await follow(page, '/home/orderList')
    await expect(page.getByRole('article').first()).toBeVisible()
    creation.release()
    await expect.poll(() => newOrders(backend)).toMatchObject([{ status: 'wait_shooting' }])
    await page.clock.runFor(5000)
    const [order] = newOrders(backend)
    await expect(card(page, `订单 ${order.orderNo}`)).toContainText('等待拍摄')

    order.status = status
    await toCheckout(page, backend, [booking])
    if (status !== 'canceled') await page.getByRole('button', { name: '再预约一次' }).click()
    // the first order must not pass for the one that is lost
    backend.failOnce(CREATE, { hangUp: true })
    await payButton(page).click()
    await skipToast(page, '网络异常')
    expect(newOrders(backend)).toHaveLength(1)
    await payButton(page).click()
    await expect(page).toHaveTitle('微信支付')
    expect(newOrders(backend)).toHaveLength(2)
  })

for (const { state, toast } of [
  { state: 'unpaid', toast: '订单已经生成，请尽快支付' },
  { state: 'paid by gift cards', toast: '上一个订单已支付成功' },
])
  test(`a new booking during a slow checkout is kept, and a toast tells that the first order is ${state}`, async ({
    context,
    page,
    backend,
  }) => {
    await logInAs(context, 1)
    await toCheckout(page, backend, [bookingOf(backend.chain, 100401)])
    await skipToast(page, BEST_PRICE)
    if (state === 'unpaid') await giftCardSwitch(page).click()
    const creation = backend.hold(CREATE)
    await payButton(page).click()
    await creation.arrived
    await page.goBack()
    // nor does the new order then wait until the first one can no longer be made
    if (state === 'unpaid') await page.reload()
    await toCheckout(page, backend, [bookingOf(backend.chain, 100701)])
    creation.release()
    await skipToast(page, toast)
    await payButton(page).click()
    await expect.poll(() => newOrders(backend)).toHaveLength(2)
  })

test('an order that gift cards cover can be settled later, after the request was lost', async ({
  context,
  page,
  backend,
}) => {
  await logInAs(context, 1)
  await toCheckout(page, backend, [bookingOf(backend.chain, 100401)])
  await skipToast(page, BEST_PRICE)
  backend.failOnce(SETTLE, { hangUp: true })
  await payButton(page).click()
  await skipToast(page, '订单已经生成，支付失败')
  await seeOrdersTab(page)
  const [order] = newOrders(backend)
  await page.evaluate(to => (location.hash = to), `/repayment/${order.orderNo}`)
  await tapTwice(button(page, /去支付/))
  await skipToast(page, '支付成功')
  await expect(page.getByRole('heading', { name: '预约成功' })).toBeVisible()
  expect(order.status).toBe('wait_shooting')
  expect(backend.requests.filter(({ call }) => call === SETTLE)).toHaveLength(2)
})

test('an order can be paid until the back end has closed it, and so can the goods of a booked shoot', async ({
  context,
  page,
  backend,
}) => {
  const goods = orderBy(backend.chain, 'goods')
  goods.createdAt = timeText(Date.now())
  goods.retailOrders![0].status = 'submitted'
  await logInAs(context, 1)
  // the phone's clock is 40 minutes fast
  await page.clock.fastForward('40:00')
  for (const [order, toast] of [
    [orderBy(backend.chain, 'unpaid'), '订单已关闭'],
    [goods, '商品超时未付款，已关闭'],
  ] as const) {
    const address = `/repayment/${order.orderNo}`
    await page.goto('about:blank')
    await open(page, address)
    await expect(page.getByRole('timer')).toContainText(/(2\d|30)分/)
    await page.clock.fastForward('30:00')
    await payButton(page).click()
    await expect(page.getByRole('heading', { name: '微信支付' })).toBeVisible()

    await open(page, address)
    await expect(payButton(page)).toBeEnabled()
    order.createdAt = timeText(Date.now() - 30 * MINUTE)
    await payButton(page).click()
    await skipToast(page, toast)
    await seeOrdersTab(page)
  }
})

test('an order that was paid on another phone does not open the cashier', async ({
  context,
  page,
  backend,
}) => {
  const order = orderBy(backend.chain, 'unpaid')
  await logInAs(context, 1)
  await open(page, `/repayment/${order.orderNo}`)
  await expect(page.getByRole('timer')).toContainText('分')
  order.realMoney += 10
  await payButton(page).click()
  await skipToast(page, '待付款项有变化，请确认后再支付')
  order.status = 'wait_shooting'
  await payButton(page).click()
  await skipToast(page, '订单已支付')
  await seeOrdersTab(page)
})
