import type { Page } from '@playwright/test'
import { range } from 'es-toolkit'
import { orderBy } from '../backend/data/orderSeed'
import { advance } from '../backend/data/studioWork'
import { HOUR, timeText } from '../backend/data/times'
import { button, follow } from './accountSteps'
import { asCustomer, expect, lookAway, open, readToast, tapTwice, test } from './fixtures'
import { chooseFromMenu, findCard, tap } from './orderCards'
import { setTextSize } from './pageChecks'

const ORDER = '/appointment_platform/order/order'
const POSES = '/appointment_platform/order/shooting_action'

test.beforeEach(async ({ context, page }) => {
  await asCustomer(context)
  await page.clock.install()
})

/** Waits first, so that the tap is not the second half of a double tap. */
async function goOn(page: Page, name: string) {
  await page.clock.fastForward(500)
  await tap(page, name)
}

test('the customer chooses poses, and the order card and the home tab show each stage of the shoot', async ({
  backend,
  context,
  page,
}) => {
  const order = orderBy(backend.chain, 'poses to choose')
  // a short list; the home tab shows the newer unpaid order until the studio starts on this one
  backend.chain.orders = [orderBy(backend.chain, 'unpaid'), order]
  const saved = () => order.poses?.map(({ productPose }) => productPose.map(({ id }) => id % 100))
  const mark = (number: number) => page.getByRole('checkbox', { name: `选择动作 ${number}`, exact: true })
  await open(page, '/home/orderList')

  await tap(await findCard(page, order), '拍前提醒')
  await page.getByRole('tab', { name: '妆造建议' }).click()
  await page.getByRole('tab', { name: '服装' }).click()
  await expect(page.getByRole('img', { name: '服装长图' })).toBeInViewport()
  await page.goBack()
  await expect
    .poll(() => backend.events.find(({ event }) => event === 'guide_page_view')?.properties)
    .toMatchObject({ from_page_name: '订单列表入口', order_id: order.orderId, interface_request_flag: true })

  await test.step('choose poses in the grid and in the preview', async () => {
    backend.failOnce(`GET ${POSES}/action_list`)
    await tap(await findCard(page, order), '选择动作')
    await tap(page, '加载失败')
    await mark(3).click()
    await mark(15).scrollIntoViewIfNeeded()
    await tap(page, '预览动作 17')
    await expect(page.getByText('17/24')).toBeVisible()
    await page.getByRole('checkbox', { name: '选择', exact: true }).click()
    await tapTwice(button(page, '确定'))
    await expect(mark(17)).toHaveText('2')
    await page.clock.fastForward(500)
    await tapTwice(button(page, '确定,选下一个产品'))
    await mark(1).click()
    await goOn(page, '提交')
    await tap(page, '查看订单')
    expect(saved()).toEqual([[2, 16], [0]])
  })

  await test.step('change the saved poses after a reload', async () => {
    await tap(await findCard(page, order), '查看动作')
    await expect(page.getByText('您订单中共2个拍摄产品，一共选择了3组摄影动作')).toBeVisible()
    await tap(page, '更换已选摄影动作')
    await expect(mark(3)).toBeChecked()
    await page.reload()
    await mark(3).click()
    await goOn(page, '确定,选下一个产品')
    await goOn(page, '提交')
    await tap(page, '返回首页')
    expect(saved()).toEqual([[16], [0]])
  })

  const office = await context.newPage()
  await office.goto('/back-office/')
  await office.locator(`#${order.orderNo}`).getByRole('button', { name: 'Sign in' }).click()
  await expect(office.locator(`#${order.orderNo}`)).toContainText('wait_make_up')
  await office.close()

  const tab = (name: string) => page.getByRole('navigation').getByText(name, { exact: true }).last().click()
  for (const [onTab, onHome] of [
    ['等待化妆', '等待化妆'],
    ['化妆中', '化妆中'],
    ['等待摄影', '等待摄影'],
    ['修图中', '修图中'],
    ['待看片确认', '修图完成'],
    ['待评价', '去评价'],
  ]) {
    await tab('订单')
    await expect((await findCard(page, order)).locator('header')).toContainText(onTab)
    await tab('首页')
    await expect(page.getByRole('complementary', { name: '当前订单' })).toContainText(onHome)
    if (order.status !== 'finished') advance(backend.chain, order)
  }
  await tab('订单')
  await tap(await findCard(page, order), '下载成片')
  await expect(page).toHaveURL(new RegExp(`#/photoForDownload/${order.orderNo}/false`))
})

test('each unpaid order has a countdown; the customer cancels one and deletes it @tokyo', async ({
  backend,
  page,
}) => {
  const unpaid = orderBy(backend.chain, 'unpaid')
  const other = orderBy(backend.chain, 'unpaid from xhs')
  other.createdAt = timeText(Date.now() - 20 * 60_000)
  const lists = () =>
    backend.requests.filter(({ call }) => call.endsWith('order_list')).map(({ data }) => data)
  // the phone's clock is 40 minutes fast
  await page.clock.fastForward('40:00')
  await open(page, '/home/orderList')
  const card = page.getByRole('article', { name: unpaid.orderNo })
  await expect(card).toContainText(/2[78]:\d\d 待付款/)
  await expect
    .poll(() =>
      lists()
        .map(({ status }) => status)
        .sort(),
    )
    .toEqual(['total', 'wait'])

  // arrives after the cancellation, with the state before it
  const late = backend.hold(`GET ${ORDER}/order_list`, ({ status }) => status === 'total')
  await tap(page, '首页')
  await tap(page, '订单')
  await late.arrived

  // the first call asks about the cancellation, the second one loads the order
  let questions = 0
  backend.loseReply(`POST ${ORDER}/cancel`)
  backend.failOnce(`GET ${ORDER}/order_detail`, { only: () => questions++ > 0 })
  await tap(card, '取消订单')
  await tap(page, '确定')
  await readToast(page, '取消成功')
  await expect(card.locator('header')).toContainText('已关闭')
  late.release()

  const otherCard = page.getByRole('article', { name: other.orderNo })
  await page.clock.fastForward('05:00')
  await expect(otherCard).toContainText(/04:\d\d 待付款/)
  other.createdAt = timeText(Date.now() - 30 * 60_000)
  await page.clock.fastForward('05:00')
  await expect(otherCard.locator('header')).toContainText('已关闭')
  await expect(otherCard.getByRole('button', { name: '去付款' })).toHaveCount(0)

  await test.step('an order that was not deleted is not said to be', async () => {
    backend.failOnce(`POST ${ORDER}/delete`)
    backend.failOnce(`GET ${ORDER}/order_detail`)
    await chooseFromMenu(card, '删除订单')
    await tap(page, '确定')
    await expect(card).toHaveCount(0)
    expect(await page.getByText('删除成功').isVisible()).toBe(false)
    await tap(page, '首页')
    await tap(page, '订单')
  })
  backend.loseReply(`POST ${ORDER}/delete`)
  await chooseFromMenu(card, '删除订单')
  await tap(page, '确定')
  await readToast(page, '删除成功')
  const own = backend.chain.orders.filter(({ userId }) => userId === unpaid.userId)
  await findCard(page, own.at(-1)!)
  await expect(page.getByRole('article'), 'no order is skipped').toHaveCount(own.length)
})

test('a cancellation that is made late, after a restart, shows on the card, and lets the order be deleted', async ({
  backend,
  page,
}) => {
  const unpaid = orderBy(backend.chain, 'unpaid')
  const card = page.getByRole('article', { name: unpaid.orderNo })
  const late = backend.postpone(`POST ${ORDER}/cancel`)
  await open(page, '/home/orderList')
  await tap(card, '取消订单')
  await tap(page, '确定')
  await late.arrived
  await page.reload()
  await expect(card).toContainText('待付款')
  late.release()
  await expect.poll(() => unpaid.status).toBe('canceled')
  await page.clock.runFor(5000)
  await expect(card.locator('header')).toContainText('已关闭')
  await chooseFromMenu(card, '删除订单')
  await tap(page, '确定')
  await readToast(page, '删除成功')
})

test('the list of orders can be used while it reloads', async ({ backend, page }) => {
  const list = `GET ${ORDER}/order_list`
  const isWaiting = ({ status }: { status?: string }) => status === 'wait'
  const loading = page.getByRole('status').filter({ hasText: '加载中' })
  const cards = page.getByRole('article')

  const first = backend.hold(list, isWaiting)
  await open(page, '/home/orderList')
  await page.getByRole('tab', { name: '待拍摄' }).click()
  await expect(loading).toBeVisible()
  first.release()
  await expect(cards).toHaveCount(10)
  const tenth = (await cards.last().getAttribute('aria-label'))!
  await cards.last().scrollIntoViewIfNeeded()
  await expect(cards).toHaveCount(20)
  await expect(cards.nth(9), 'the next page goes below').toHaveAccessibleName(tenth)

  await tap(page, '首页')
  const second = backend.hold(list, isWaiting)
  await tap(page, '订单')
  await second.arrived
  await tap(cards.nth(15), '拍前提醒')
  await page.goBack()
  second.release()
  await expect(loading).toHaveCount(0)
  expect(await cards.count()).toBeGreaterThanOrEqual(20)
})

test('back on a long list, the orders on the screen are loaded again, and others when they are seen', async ({
  backend,
  page,
}) => {
  const { chain } = backend
  const order = (at: number) => ({
    ...orderBy(chain, 'several goods'),
    orderNo: `QH${at}`,
    createdAt: timeText(Date.now() - at * 60_000),
  })
  const seeded = range(60).map(order)
  chain.orders = [...seeded]
  const cards = page.getByRole('article')
  const numbers = () => cards.evaluateAll(all => all.map(card => card.getAttribute('aria-label')))
  const namesOf = (orders: typeof seeded) => orders.map(({ orderNo }) => `订单 ${orderNo}`)
  const cardOf = (at: number) => page.getByRole('article', { name: `订单 QH${at}`, exact: true })
  /** Goes to another tab and back, and waits until the list is loaded again. */
  async function comeBack() {
    await tap(page, '首页')
    backend.requests.length = 0
    await tap(page, '订单')
    await expect.poll(() => pagesAsked()).not.toEqual([])
    await expect(page.getByRole('status').filter({ hasText: '加载中' })).toHaveCount(0)
  }
  const pagesAsked = () =>
    backend.requests
      .filter(({ call, data }) => call === `GET ${ORDER}/order_list` && data.status === 'total')
      .map(({ data }) => Number(data.page))

  await open(page, '/home/orderList')
  await findCard(page, seeded[59])
  await cardOf(35).locator('footer').scrollIntoViewIfNeeded()

  // nothing was added or removed: the list stays whole
  chain.orders[35].status = 'finished'
  chain.orders[8].status = 'finished'
  await comeBack()
  await expect(cardOf(35)).toContainText('下载成片')
  expect(pagesAsked().every(number => [3, 4, 5].includes(number))).toBe(true)
  await expect(cardOf(8)).not.toContainText('下载成片')
  await cardOf(8).scrollIntoViewIfNeeded()
  await expect(cardOf(8)).toContainText('下载成片')
  expect(await numbers()).toEqual(namesOf(chain.orders))

  // on a second phone, the customer books one order and deletes two others
  await cardOf(35).scrollIntoViewIfNeeded()
  chain.orders = [order(-1), ...seeded.filter((_, at) => at !== 5 && at !== 30)]
  await comeBack()
  await findCard(page, seeded[59])
  await expect.poll(numbers).toEqual(namesOf(chain.orders))
})

test('the customer cancels a viewing, and reads where to make other changes', async ({ backend, page }) => {
  const card = (label: string) => findCard(page, orderBy(backend.chain, label))
  backend.failOnce(`GET ${ORDER}/order_list`, { only: ({ status }) => status === 'total' })
  await open(page, '/home/orderList')
  await tap(page, '重新加载')

  await chooseFromMenu(await card('Meituan'), '修改预约')
  await expect(page.getByRole('img', { name: '美团订单请前往美团修改预约' })).toBeVisible()
  const check = backend.hold('GET /project_crm/activity/reservation_anytime/check')
  await chooseFromMenu(await card('group buy, moved late'), '修改预约')
  await check.arrived
  await expect(page.getByRole('status').filter({ hasText: '加载中' })).toBeVisible()
  check.release()
  await expect(page).toHaveURL(/reserveTime/)
  await page.goBack()

  await chooseFromMenu(await card('today'), '订单退款')
  await expect(page.getByRole('dialog')).toContainText('拍摄当天退款需扣除15%手续费')
  await page.keyboard.press('Escape')

  await chooseFromMenu(await card('complete'), '删除订单')
  await expect(page.getByRole('dialog')).toContainText(
    '删除订单后，不能再办理饰品提货、兑换黑胶VIP、开具发票，照片将无法恢复',
  )
  await tap(page, '取消')

  // the only button that a single order brings
  orderBy(backend.chain, 'music and activities').activityId = 520
  const withButtons = await card('music and activities')
  await chooseFromMenu(withButtons, '订单退款')
  await expect(page.getByRole('heading', { name: '当前订单' })).toBeVisible()
  await page.route('**/order_list?*', route => route.abort())
  await page.goBack()
  await tap(withButtons, '本月活动')
  await page.unrouteAll()
  await expect(page).toHaveTitle('青禾映国风季')
  await expect
    .poll(() => backend.events.find(({ event }) => event === 'order_banner_click')?.properties)
    .toMatchObject({ banner_area_name: '本月活动', activity_position: '订单卡片' })
  await page.goBack()

  await page.getByRole('tab', { name: '进行中' }).click()
  const booked = await card('viewing booked')
  await setTextSize(page, '130%')
  await tap(booked, '更多')
  const cancel = booked.getByRole('menuitem', { name: '取消看片预约' })
  expect(await cancel.evaluate(row => row.scrollHeight - row.clientHeight), 'fits into its row').toBe(0)
  await cancel.click()
  await setTextSize(page, '')
  await expect(page.getByRole('dialog')).toContainText(/确认取消[-\d]+ 15:00门店看片预约/)
  backend.loseReply('POST /appointment_platform/appointment/appointment_look_photo/cancel_appointment_time')
  await tap(page, '确定')
  await readToast(page, '取消成功')
  await expect(booked.getByRole('button', { name: '预约看片' })).toBeVisible()

  await test.step('the ways to view family photos are asked for once, however long it takes', async () => {
    const late = backend.hold('GET /project_support_domain/order/order/look')
    const ways = (await card('ready to view, family line')).getByRole('button', { name: '选择看片方式' })
    await ways.click()
    await late.arrived
    await expect(ways).toHaveAttribute('aria-busy', 'true')
    late.release()
    await page.getByRole('button', { name: '直播修图' }).click()
    await expect(page.getByRole('img', { name: '门店微信群二维码' })).toBeVisible()
    await page.goBack()
  })

  await tap(await card('viewing online'), '在线看片')
  await expect(page.getByText('picture_online /pictureOnlineWxV3/pages/chat/index')).toBeVisible()
  await expect(page.locator('body')).not.toContainText('x_stream_id', { useInnerText: true })
})

test('the charm questionnaire shows the saved answers; remarks can be removed', async ({ backend, page }) => {
  const order = orderBy(backend.chain, 'waiting, with a charm product')
  await open(page, `/workplaceCharm/${order.orderId}/zeva_blue`)
  await tap(page, '提交')
  await readToast(page, '请选择职业类型/期望展示的职业属性')
  await page.getByRole('checkbox', { name: '专业感' }).click()
  await page.getByRole('radio', { name: '其他' }).click()
  await page.getByRole('textbox').fill('自然一点')
  backend.loseReply('POST /appointment_platform/order/charm_workplace/submit_charm_workplace')
  await tap(page, '提交')
  await readToast(page, '提交成功')

  await tap(await findCard(page, order), '填写职场魅力')
  await expect(page.getByRole('textbox')).toHaveValue('自然一点')
  await page.getByRole('textbox').clear()
  await tap(page, '提交')
  await readToast(page, '提交成功')
  await expect(page).toHaveURL(/orderList/)
  expect(order.charm).toEqual({ charmType: 'expert', attributeType: 'other', myIdea: '' })
})

test('chosen poses can be removed, and the page below follows', async ({ backend, page }) => {
  const gold = orderBy(backend.chain, 'poses saved, gold line')
  // the same product twice needs its poses once
  gold.lines.push(gold.lines[0])
  await open(page, `/chooseClothes/${gold.orderNo}/1`)
  await expect(page.getByRole('heading', { name: '已选动作' })).toBeVisible()
  await follow(page, `/clothes/select/${gold.orderNo}`)
  for (const number of [1, 4])
    await page.getByRole('checkbox', { name: `选择动作 ${number}`, exact: true }).uncheck()
  backend.loseReply(`POST ${POSES}/save_shooting_action`)
  await goOn(page, '提交')
  await expect(page.getByText('摄影动作提交完成')).toBeVisible()
  expect(gold.poses).toEqual([])
  await page.goBack()
  await expect(page.getByText('您还未选择拍摄动作')).toBeVisible()
})

test('a shoot that was moved on another phone over night has its new store and time in the morning', async ({
  backend,
  page,
}) => {
  const order = orderBy(backend.chain, 'poses to choose')
  // the link opens in a background tab
  await page.addInitScript(() =>
    Object.defineProperty(document, 'visibilityState', { value: 'hidden', configurable: true }),
  )
  await open(page, `/waitShooting/1/${order.orderNo}`)
  await expect(page.getByText(order.reserveTime.slice(0, 16))).toBeVisible()
  Object.assign(order, { storeId: 101, reserveTime: '2099-01-05 09:00:00' })
  await lookAway(page, 9 * HOUR)
  await expect(page.getByText('2099-01-05 09:00')).toBeVisible()
  await expect(page.getByText('湖畔店')).toBeVisible()
})

test('each page opens in a new tab with only the login token; invalid links change nothing', async ({
  backend,
  page,
}) => {
  const { orderNo: goods, orderId } = orderBy(backend.chain, 'goods')
  const { orderNo: poses } = orderBy(backend.chain, 'poses to choose')
  const { orderNo: viewing } = orderBy(backend.chain, 'viewing booked')
  const { orderNo: foreign } = backend.chain.orders.find(({ userId }) => userId === 3)!

  for (const [address, text] of [
    [`/refund/${goods}`, `当前订单：${goods}`],
    [`/refundSupplementInfo/${goods}/1`, '退款申请才会发出'],
    [`/retailRefundList/${goods}`, '申请退款'],
    [`/retailRefund/${goods}/QHR8001`, '零售产品: 白蜡木六寸'],
    [`/birthGift/retail/0?onum=${goods}&ronum=QHR8001`, 'QHT8001'],
    [`/convertBirth/${orderId}`, '价值¥59.00'],
    [`/chooseClothes/${poses}/1`, '去选择拍摄动作'],
    [`/clothes/preview/${poses}/20/0/100801`, '21/24'],
    [`/waitShooting/2/${viewing}`, '修改看片时间'],
    [`/shootingRemind/2/${poses}`, '展开(共2件)'],
    ['/workplaceCharmDetail/warm', '1/3'],
  ])
    await test.step(address, async () => {
      await page.goto('/stand-in/')
      await page.evaluate(() => {
        for (const key of Object.keys(localStorage)) if (key !== 'login_token') localStorage.removeItem(key)
      })
      await open(page, address)
      await expect(page.getByText(text).first()).toBeVisible()
    })

  for (const [address, text] of [
    [`/refund/${foreign}`, '订单没有加载出来'],
    [`/retailRefund/${goods}/nothing`, '没有找到这个零售订单'],
    ['/birthGift', '没有找到提货码'],
    ['/convertBirth/none', '暂时没有可以兑换的生日礼遇'],
    [`/clothes/select/${goods}`, '该订单不可选动作'],
    [`/clothes/preview/${poses}/99/0/1`, '1/24'],
    ['/shootingRemind?productIds=100401,100101&storeId=101', '湖畔店'],
  ]) {
    await follow(page, address)
    await expect(page.getByText(text).last()).toBeVisible()
  }
  expect(backend.requests.filter(({ call }) => /^POST.*(refund|exchange|save_shooting)/.test(call))).toEqual(
    [],
  )
})

test.describe('in WeChat', () => {
  test.use({ userAgent: 'Mozilla/5.0 (iPhone) MicroMessenger/8.0' })

  test('an order without a customer is bound once', async ({ backend, page }) => {
    const order = orderBy(backend.chain, 'not bound to a customer')
    await open(page, `/bindOrder/${order.orderNo}`)
    await expect(page.getByText('订单绑定成功!')).toBeVisible()
    expect(order.userId).toBe(1)

    await follow(page, '/refundRule')
    await expect(page.getByText('预留点位:')).toBeVisible()
    await page.goBack()
    await expect(page.getByText('订单绑定成功!')).toBeVisible()
    await page.reload()
    await expect(page.getByText('订单已被绑定!')).toBeVisible()
    expect(backend.requests.filter(({ call }) => call.endsWith('bind_user'))).toHaveLength(2)
  })

  test('an order cannot be paid with Alipay, which does not open there', async ({
    backend,
    context,
    page,
  }) => {
    await asCustomer(context)
    await open(page, `/repayment/${orderBy(backend.chain, 'unpaid').orderNo}`)
    await expect(page.getByRole('checkbox', { name: '微信' })).toBeChecked()
    await expect(page.getByRole('checkbox', { name: '支付宝' })).toBeDisabled()
  })
})

test.describe('in a mini program', () => {
  test.use({ userAgent: 'Mozilla/5.0 (iPhone) MicroMessenger/8.0 miniProgram' })

  test('"查看订单" opens the orders tab of the mini program', async ({ backend, page }) => {
    await page.addInitScript('wx = { miniProgram: { switchTab: ({ url }) => (window.hostTab = url) } }')
    await open(page, `/clothes/completed/${orderBy(backend.chain, 'poses to choose').orderNo}`)
    await tap(page, '查看订单')
    await expect.poll(() => page.evaluate('window.hostTab')).toBe('/pages/order/index')
    await expect(page).toHaveURL(/completed/)
  })
})
