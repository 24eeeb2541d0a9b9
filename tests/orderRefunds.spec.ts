import type { Page } from '@playwright/test'
import { giftMoneyOf } from '../backend/data/giftMoney'
import type { Order } from '../backend/data/orders'
import { orderBy } from '../backend/data/orderSeed'
import { freeTimes } from '../backend/data/schedule'
import { advance } from '../backend/data/studioWork'
import { DAY, dateText, timeText } from '../backend/data/times'
import type { Backend } from '../backend/server'
import { isWeekend } from '../src/studio/reservation/days'
import { follow } from './accountSteps'
import { asCustomer, expect, open, readToast, test } from './fixtures'
import { backToOrders, chooseFromMenu, findCard, tap } from './orderCards'

const FILE = 'POST /appointment_platform/order/refund/create_refund'
const INFO = 'GET /appointment_platform/order/refund/info'
const ADD_ACCOUNT = 'POST /appointment_platform/order/refund/update_account'
const CHANGE_TIME = 'POST /appointment_platform/order/order/change_appointment'
const FILE_GOODS = 'POST /appointment_platform/retail_order/retail_order/retail_order_refund'
const filings = ({ requests }: Backend) =>
  requests.filter(({ call }) => call === FILE).map(({ data }) => data)

test.beforeEach(async ({ context, page }) => {
  await asCustomer(context)
  await page.clock.install()
})

async function chooseReason(page: Page, name: string) {
  await page.getByRole('button', { name: '退款原因：' }).click()
  await page.getByRole('radio', { name }).click()
  await tap(page, '确 认')
}

async function fileRefund(page: Page) {
  await tap(page, '提交退款')
  await tap(page, '确认退款')
}

async function changeTimeInstead(page: Page) {
  await chooseReason(page, '时间不合适')
  await tap(page, '提交退款')
  await tap(page, '修改时间')
}

async function pickTime(page: Page, { chain }: Backend, order: Order) {
  const store = chain.stores.find(({ storeId }) => storeId === order.storeId)!
  // weekends have a note of their own
  const day = [3, 4, 5].map(days => dateText(Date.now() + days * DAY)).find(day => !isWeekend(day))!
  const time = freeTimes(chain, store, day).at(-1)!
  await page.getByText(day.slice(-2), { exact: true }).click()
  await page.getByText(time, { exact: true }).click()
  await tap(page, '确认')
  await tap(page.getByRole('dialog'), '确认')
  return `${day} ${time}:00`
}

async function namePayee(page: Page, submit: string, account = 'xiaoman@example.com ') {
  await page.getByRole('textbox', { name: '姓名', exact: true }).fill(' 林小满 ')
  await page.getByRole('textbox', { name: '支付宝', exact: true }).fill(account)
  await tap(page, submit)
  await tap(page.getByRole('dialog', { name: '请核对您的姓名和支付宝账号' }), '确认')
}

const acceptSuccess = (page: Page) =>
  tap(page.getByRole('dialog').filter({ hasText: '退款提交成功' }), '确认')

test('a late refund goes to the gift-card account, minus the fee', async ({ backend, page }) => {
  const order = orderBy(backend.chain, 'tomorrow, with a fee')
  const customer = backend.chain.customers.find(({ userId }) => userId === order.userId)!
  const before = giftMoneyOf(customer).own
  await open(page, '/home/orderList')
  backend.failOnce(INFO)
  await chooseFromMenu(await findCard(page, order), '订单退款')
  await expect(page.getByRole('button', { name: '重新加载' })).toBeVisible()
  await expect(page.getByRole('button', { name: '提交退款' })).toHaveCount(0)
  await tap(page, '重新加载')
  await expect(page.getByText(/已不足24小时.*（¥44.85）/)).toBeVisible()

  await chooseReason(page, '对质量不满意')
  await tap(page, '提交退款')
  await readToast(page, '请选择不满意原因！')
  await page.getByRole('button', { name: '不满意原因：' }).click()
  for (const name of ['修图', '妆容']) await page.getByRole('checkbox', { name }).click()
  await tap(page, '确 认')
  const [sameWay, toGiftCards] = ['原路退回', '退款到礼品卡账户'].map(name =>
    page.getByRole('radio', { name }),
  )
  await expect(sameWay).toBeChecked()
  await page.getByRole('button', { name: '退款形式说明' }).last().click()
  await expect(page.getByRole('img', { name: '两种退款形式的区别' })).toBeVisible()
  await page.keyboard.press('Escape')
  await expect(sameWay).toBeChecked()
  await toGiftCards.click()
  await fileRefund(page)
  await expect(page.getByRole('button', { name: '提交退款' })).toBeDisabled()
  await readToast(page, '退款成功')

  await expect((await findCard(page, order)).locator('header')).toContainText('已关闭')
  expect(filings(backend)).toMatchObject([{ reason: '对质量不满意(妆容、修图)', isFastRefund: true }])
  expect(giftMoneyOf(customer).own).toBeCloseTo(before + 254.15)
})

test('a refund that costs a fee since the page was opened shows the new amount first', async ({
  backend,
  page,
}) => {
  const order = orderBy(backend.chain, 'paid by both')
  await open(page, `/refund/${order.orderNo}`)
  await chooseReason(page, '不想拍了')
  order.reserveTime = timeText(Date.now() + 0.5 * DAY)
  await fileRefund(page)
  const question = page.getByRole('dialog').filter({ hasText: /退款金额已由¥\S+变为¥/ })
  await tap(question, '取消')
  await expect(page.getByText(/已不足24小时/)).toBeVisible()
  expect(filings(backend)).toEqual([])

  await fileRefund(page)
  await expect.poll(() => filings(backend)).toHaveLength(1)
})

test('a refund that was filed in another tab is not offered again', async ({ backend, page }) => {
  const order = orderBy(backend.chain, 'paid by both')
  await open(page, `/refund/${order.orderNo}`)
  await chooseReason(page, '不想拍了')
  Object.assign(order, { status: 'refunding', refund: { cash: 1, giftCard: 0 } })
  await fileRefund(page)
  await readToast(page, '这个订单已经申请过退款了')
  await expect(page.getByRole('button', { name: '联系客服' })).toBeVisible()
  expect(filings(backend)).toEqual([])
})

test('a customer who has no time on that day can change the time instead of a refund', async ({
  backend,
  page,
}) => {
  const order = orderBy(backend.chain, 'paid by both')
  order.moves = 6
  await open(page, `/refund/${order.orderNo}`)
  await changeTimeInstead(page)
  await readToast(page, '您修改预约已超出限制，请联系客服或门店进行修改～')

  order.moves = 5
  await page.reload()
  await changeTimeInstead(page)
  await test.step('who leaves is told when the time was not changed', async () => {
    const lost = backend.postpone(CHANGE_TIME)
    backend.failOnce(CHANGE_TIME, { hangUp: true })
    await pickTime(page, backend, order)
    await lost.arrived
    await page.goBack()
    lost.release()
    await readToast(page, '刚才选择的时间没有保存成功')
  })

  await changeTimeInstead(page)
  const time = await pickTime(page, backend, order)
  await expect(page).toHaveURL(/orderList/)
  expect(order.reserveTime).toBe(time)
  expect(filings(backend)).toEqual([])
})

test('a refund waits until a late change of time is made, which can cost a fee', async ({
  backend,
  page,
}) => {
  const order = orderBy(backend.chain, 'paid by both')
  const late = backend.postpone(CHANGE_TIME)
  backend.answer(CHANGE_TIME, () => !!(order.reserveTime = timeText(Date.now() + 0.5 * DAY)))
  await open(page, `/refund/${order.orderNo}`)
  await changeTimeInstead(page)
  await pickTime(page, backend, order)
  await late.arrived

  await page.goBack()
  await fileRefund(page)
  await expect(page.getByRole('status')).toBeVisible()
  late.release()
  await expect(page.getByText('退款金额已由')).toBeVisible()
  expect(filings(backend)).toEqual([])
})

test('a refund asks for an account first, and is then under review', async ({ backend, page }) => {
  const order = orderBy(backend.chain, 'refund asks for an account')
  await open(page, `/refund/${order.orderNo}`)
  await chooseReason(page, '不想拍了')
  order.reserveTime = timeText(Date.now() + 0.5 * DAY)
  await fileRefund(page)
  // the next page does not ask this again
  await tap(page, '继续退款')

  await test.step('the saved request is not sent for another order', async () => {
    await expect(page).toHaveURL(/refundSupplementInfo/)
    await follow(page, `/refundSupplementInfo/${orderBy(backend.chain, 'goods').orderNo}/1`)
    await expect(page.locator('.page:not(.covered)').getByText('退款申请才会发出')).toBeVisible()
    await namePayee(page, '提交')
    await readToast(page, '出错了！请返回重新选择退款信息')
    await page.goBack()
  })

  backend.failOnce(FILE, { hangUp: true })
  await namePayee(page, '提交')
  await readToast(page, '网络异常，请切换网络后重试～')
  await tap(page, '提交')
  await tap(page, '确认')
  await acceptSuccess(page)
  expect(filings(backend).at(-1)).toMatchObject({
    orderNo: order.orderNo,
    userName: '林小满',
    userAccount: 'xiaoman@example.com',
  })
  await expect((await findCard(page, order)).locator('header')).toContainText('退款中')

  advance(backend.chain, order)
  await follow(page, `/refundSupplementInfo/${order.orderNo}/0`)
  await readToast(page, '您的退款已到账，快去看看吧')
})

test('a slow or lost answer does not file a refund twice', async ({ backend, page }) => {
  const slow = orderBy(backend.chain, 'paid by both')
  const held = backend.hold(FILE)
  await open(page, `/refund/${slow.orderNo}`)
  await chooseReason(page, '不想拍了')
  await tap(page, '提交退款')
  await page.getByRole('button', { name: '确认退款' }).dblclick()
  await held.arrived
  await page.clock.fastForward(6000)
  await expect(page).toHaveURL(/refundSupplementInfo/)
  await page.goBack()
  await expect(page.getByRole('button', { name: '提交退款' })).toBeDisabled()
  await page.goForward()
  await namePayee(page, '提交')
  held.release()
  await acceptSuccess(page)
  await expect(page).toHaveURL(/orderList/)
  expect(filings(backend)).toHaveLength(1)
  expect(slow.refundAccount).toBe('xiaoman@example.com')

  const lost = orderBy(backend.chain, 'paid by gift card')
  const customer = backend.chain.customers.find(({ userId }) => userId === lost.userId)!
  const before = giftMoneyOf(customer).own
  backend.loseReply(FILE)
  await chooseFromMenu(await findCard(page, lost), '订单退款')
  await chooseReason(page, '不想拍了')
  await fileRefund(page)
  await readToast(page, '退款成功')
  await expect(page).toHaveURL(/orderList/)
  expect(giftMoneyOf(customer).own).toBe(before + 79)
  expect(filings(backend)).toHaveLength(2)
})

test('a customer who leaves before a refund is sent gets none, and who leaves later gets a toast', async ({
  backend,
  page,
}) => {
  const order = orderBy(backend.chain, 'paid by gift card')
  await open(page, '/home/orderList')
  await chooseFromMenu(await findCard(page, order), '订单退款')
  await chooseReason(page, '不想拍了')
  const question = backend.hold(INFO)
  await fileRefund(page)
  await question.arrived
  await backToOrders(page)
  question.release()

  await chooseFromMenu(await findCard(page, order), '订单退款')
  await chooseReason(page, '不想拍了')
  expect(filings(backend)).toEqual([])
  const held = backend.hold(FILE)
  await fileRefund(page)
  await held.arrived
  await page.goBack()
  await expect(page).toHaveURL(/orderList/)
  held.release()
  await readToast(page, '退款成功')

  const goods = orderBy(backend.chain, 'several goods')
  const heldGoods = backend.hold(FILE_GOODS)
  await follow(page, `/retailRefundList/${goods.orderNo}`)
  const refundable = page.getByRole('listitem').nth(1)
  await tap(refundable, '申请退款')
  await namePayee(page, '提交退款')
  await heldGoods.arrived
  await page.goBack()
  await tap(refundable, '申请退款')
  await namePayee(page, '提交退款')
  await expect(page.getByText('正在确认上一次操作')).toBeVisible()
  await page.goBack()
  heldGoods.release()
  await readToast(page, '退款提交成功，退款将于1～3个工作日内到账，请耐心等待！')
  await expect(refundable).toContainText('已关闭')
  expect(backend.requests.filter(({ call }) => call === FILE_GOODS)).toHaveLength(1)
})

test('a refund that was not filed is not shown as under review', async ({ backend, context, page }) => {
  const order = orderBy(backend.chain, 'paid by both')
  await open(page, `/refund/${order.orderNo}`)
  await chooseReason(page, '不想拍了')
  await tap(page, '提交退款')
  await context.setOffline(true)
  await tap(page, '确认退款')
  await readToast(page, '网络异常，请切换网络后重试～')
  await context.setOffline(false)
  await expect(page).toHaveURL(/\/refund\//)

  const held = backend.hold(FILE)
  backend.failOnce(FILE, { message: '这个订单不能退款' })
  await fileRefund(page)
  await held.arrived
  await page.clock.fastForward(6000)
  await expect(page.getByText('退款申请正在提交')).toBeVisible()
  held.release()
  await readToast(page, '这个订单不能退款')
  await expect(page).toHaveURL(/\/refund\//)

  const { arrived } = backend.postpone(FILE)
  await fileRefund(page)
  await arrived
  await page.clock.runFor(6000)
  await expect(page.getByText('退款申请正在提交')).toBeVisible()
  const notFiled = page.getByText('退款申请没有提交成功')
  await expect(async () => {
    await page.clock.runFor(1000)
    expect(await notFiled.isVisible()).toBe(true)
  }).toPass({ intervals: [50] })
  await expect(page).toHaveURL(/\/refund\//)

  const lost = backend.postpone(FILE)
  await fileRefund(page)
  await lost.arrived
  await page.clock.runFor(6000)
  await expect(page).toHaveURL(/refundSupplementInfo/)
  await page.reload()
  await page.clock.fastForward('01:00')
  await expect(notFiled).toBeVisible()
  await expect(page).toHaveURL(/\/refund\//)
})

test('a refund with an empty answer gets its account, and the corrected one replaces a slow one', async ({
  backend,
  page,
}) => {
  const order = orderBy(backend.chain, 'paid by both')
  backend.answer(FILE, () => undefined)
  await open(page, `/refund/${order.orderNo}`)
  await chooseReason(page, '不想拍了')
  await fileRefund(page)
  await expect(page.getByText('您的订单正在审核中')).toBeVisible()

  order.status = 'refunding'
  const slow = backend.postpone(ADD_ACCOUNT)
  await namePayee(page, '提交', 'xiaomen@example.com')
  await slow.arrived
  await page.reload()
  await namePayee(page, '提交')
  await expect(page.getByText('正在确认上一次操作')).toBeVisible()
  slow.release()
  await page.clock.fastForward('01:00')
  await acceptSuccess(page)
  expect(order.refundAccount).toBe('xiaoman@example.com')
})

test('the customer gets the pick-up codes of some goods and refunds others', async ({ backend, page }) => {
  const several = orderBy(backend.chain, 'several goods')
  const single = orderBy(backend.chain, 'goods')
  const code = page.getByRole('heading', { level: 1 })
  await open(page, '/home/orderList')

  await chooseFromMenu(await findCard(page, several), '零售提货')
  await page.getByRole('button', { name: '提货码' }).first().click()
  await expect(code).toHaveText('QHT8002')
  await expect(page.getByRole('heading', { level: 3 }), 'customised goods are sent by post').toHaveText([
    '照片徽章',
  ])
  await page.goBack()
  // a link without an order does not show that code again
  await follow(page, '/birthGift')
  await expect(page.getByText('没有找到提货码')).toBeVisible()
  await backToOrders(page, 2)
  await tap(await findCard(page, several), '提货码')
  await expect(code).toHaveText(`QHB${several.orderId}`)
  await backToOrders(page)

  await chooseFromMenu(await findCard(page, several), '订单退款')
  const refundOf = (row: number) => tap(page.getByRole('listitem').nth(row), '申请退款')
  await refundOf(4)
  await expect(page.getByRole('dialog')).toContainText('原木相框已提货，请前往提货门店退款')
  await tap(page, '取消')
  await refundOf(1)
  await tap(page, '提交退款')
  await readToast(page, '姓名不能为空')
  await chooseReason(page, '买错了款式')
  backend.loseReply(FILE_GOODS)
  await namePayee(page, '提交退款')
  await acceptSuccess(page)
  await expect(page).toHaveURL(/orderList/)
  expect(several).toMatchObject({ status: 'wait_shooting' })
  expect(several.retailOrders?.[0].status).toBe('after_sale_closed')

  backend.failOnce('GET /appointment_platform/retail_order/retail_order/retail_order_refund_reason')
  await follow(page, `/retailRefundList/${single.orderNo}`)
  await refundOf(1)
  await readToast(page, '服务繁忙')
  await chooseReason(page, '不想要了')
  const [goods] = single.retailOrders!
  goods.status = 'finished' // collected in the store
  backend.failOnce(FILE_GOODS, { hangUp: true })
  await namePayee(page, '提交退款')
  await readToast(page, '网络异常，请切换网络后重试～')
  await expect(page.getByRole('button', { name: '提交退款' })).toBeEnabled()
  goods.status = 'after_sale_closed' // refunded on another phone
  await namePayee(page, '提交退款')
  await readToast(page, '这个订单已经申请过退款了')
  await page.goBack()
  await expect(page.getByRole('listitem').nth(1)).toContainText('已关闭')

  backend.failOnce('POST /appointment_platform/user/user_member/exchange_birth_gift')
  await follow(page, `/convertBirth/${single.orderId}`)
  await expect(page.getByRole('main').getByText('六寸')).toBeVisible()
  await tap(page, '确定')
  await expect(page.getByText('服务繁忙')).toBeVisible()
  await expect(page).toHaveURL(/convertBirth/)
  await tap(page, '确定')
  await expect(code).toHaveText(`QHB${single.orderId}`)
  await expect(page.getByRole('main').getByText('六寸')).toBeVisible()
  expect(single.birthGift).toBe('exchanged')
})
