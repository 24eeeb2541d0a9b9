import type { Page } from '@playwright/test'
import { freeTimes, fullDay, placesLeft } from '../backend/data/schedule'
import { DAY, dateText, dayAt, nextWeekday } from '../backend/data/times'
import { STAFF_LINK_TOKEN, staffRules } from '../backend/data/staffRules'
import type { Backend } from '../backend/server'
import { chooseDay, takeSlot } from './checkout'
import {
  asCustomer,
  endDoublePress,
  expect,
  HANGZHOU,
  lookAway,
  open,
  readToast,
  remember,
  test,
} from './fixtures'

const TIMES = 'POST /appointment_platform/order/reservation'
const CALENDAR = `${TIMES}/multi_state`
const CHANGE = 'POST /appointment_platform/order/order/change_appointment'

const shown = (page: Page) => page.locator('.page:not([inert])')
const button = (page: Page, name: string | RegExp) => shown(page).getByRole('button', { name, exact: true })
const card = (page: Page, store: string) => shown(page).getByRole('article', { name: store })
const slot = (page: Page, store: string, time: string) =>
  card(page, store).getByRole('button', { name: time })
const storeOf = ({ chain }: Backend, id: number) => chain.stores.find(({ storeId }) => storeId === id)!
const sent = ({ requests }: Backend, name: string) => requests.filter(({ call }) => call === name)

/** A Monday without holidays, activities and notes. */
const MONDAY = nextWeekday(1, 2)

interface Booking {
  storeId?: number
  reserveTime: string
  isSelected: boolean
  products: { productId: number; skuAdjustPriceNo?: string }[]
}

/** The bookings in the store. */
const bookings = (page: Page) =>
  page.evaluate<
    Booking[]
  >(`JSON.parse(JSON.stringify(document.querySelector('[data-v-app]').__vue_app__.config
    .globalProperties.$pinia.state.value.reservation.reserveOrderList))`)

const visits = async (page: Page) =>
  (await bookings(page)).map(({ storeId, products }) => [
    storeId,
    ...products.map(({ productId }) => productId),
  ])

async function bookProduct(page: Page) {
  await open(page, '/optionSheet?spuId=1004')
  await page.getByRole('dialog').getByRole('button', { name: '确定' }).click()
  await button(page, 'Book').click()
}

/** Waits first, so that the tap is not the second half of a double tap. */
async function tapAgain(page: Page, name: string) {
  await endDoublePress(page)
  await button(page, name).click()
}

test('the customer books a product by day, store and time, and going back shows the booked time @tokyo', async ({
  context,
  page,
  backend,
}) => {
  await asCustomer(context)
  await bookProduct(page)
  await expect(shown(page).getByRole('article')).toHaveCount(10)
  await expect(button(page, new RegExp(`^${MONDAY}`))).toContainText('优惠30')
  await shown(page).getByRole('article').last().scrollIntoViewIfNeeded()
  await expect(shown(page).getByRole('article')).toHaveCount(12)

  const tuesday = nextWeekday(2, 20)
  await button(page, '日历').click()
  await page.getByRole('dialog').getByRole('button', { name: tuesday }).click()
  await button(page, '确认时间').click()
  const areas = backend.hold('POST /bsc-support/user/getUserLabelAttributes')
  await button(page, '全城').click()
  await expect(page.locator('.notice')).toHaveText('加载中')
  areas.release()
  await button(page, '上城区').click()
  await expect(shown(page).getByRole('article')).toHaveCount(2)
  await button(page, '搜索门店').click()
  await page.getByRole('searchbox').fill('湖畔')
  await page.keyboard.press('Enter')
  await expect(shown(page).getByRole('article')).toHaveCount(1)

  await takeSlot(page, '湖畔店')
  await expect(page.getByRole('dialog', { name: '温馨提示' })).toContainText('下午茶时段')
  await button(page, '我知道了').click()
  await expect(page).toHaveTitle('提交订单')
  expect(await bookings(page)).toMatchObject([
    {
      storeId: 101,
      reserveTime: `${tuesday} 14:00`,
      activityInfo: { activityId: 520 },
      products: [{ skuAdjustPriceNo: '100401-workday' }],
      nodes: { 100401: { price: { price: 229 } } },
    },
  ])

  await page.goBack()
  await expect(slot(page, '湖畔店', '14:00')).toContainText('已预约')
  await expect
    .poll(() => backend.events.map(({ event }) => event))
    .toEqual(
      expect.arrayContaining(
        'occupy_show_result content_show_up icon_click reserve_date_click filter_click search_click reserve_time_click reservationTimeSelect'.split(
          ' ',
        ),
      ),
    )

  await page.reload()
  await expect(shown(page)).toContainText('还没有要预约的产品')
})

test('the free times of a page that was left open over night are those of the new day', async ({
  context,
  page,
  backend,
}) => {
  // the first break must not end on the next day
  const noon = dayAt(Date.now(), 0, 12)
  await page.clock.install({ time: noon })
  backend.answer('GET /core_gear/util/getServerTime', () => noon * 1000)
  await asCustomer(context)
  await bookProduct(page)
  const day = (moment: number) => button(page, new RegExp(`^${dateText(moment)} 周`))
  await expect(day(noon)).toContainText('今天')
  await expect(shown(page).getByRole('article').first()).toBeVisible()
  const loads = sent(backend, `${TIMES}/multi_list_one_day`).length
  // the next day loads its states in any case
  const states = sent(backend, CALENDAR).length
  backend.failOnce(CALENDAR)
  await lookAway(page, 11 * 60_000)
  await expect.poll(() => sent(backend, CALENDAR).length).toBeGreaterThan(states)
  await readToast(page, '服务繁忙')
  await expect(shown(page).getByRole('article').first()).toBeVisible()

  backend.answer('GET /core_gear/util/getServerTime', () => (noon + DAY) * 1000)
  await lookAway(page, DAY - 11 * 60_000)
  await expect(day(noon + DAY)).toContainText('今天')
  await expect.poll(() => sent(backend, `${TIMES}/multi_list_one_day`).length).toBeGreaterThan(loads)
})

test("a cart is split over two stores, in the list and on a store's page", async ({ context, page }) => {
  await asCustomer(context)
  await open(page, '/')
  await page.getByRole('button', { name: '购物车 6' }).click()
  for (const name of ['职业形象照', '情侣日常'])
    await page.getByRole('listitem').filter({ hasText: name }).getByRole('checkbox').check()
  await page.getByRole('button', { name: '去预约' }).click()

  await chooseDay(page, MONDAY)
  await expect(card(page, '城西店')).toContainText('1款可拍')
  await takeSlot(page, '城西店')
  await expect(button(page, '重新预约')).toBeVisible()
  await expect(card(page, '湖畔店')).toBeVisible()
  await expect(card(page, '城西店')).toHaveCount(0)
  expect(await visits(page)).toEqual([
    [102, 100401],
    [undefined, 100801],
  ])

  await button(page, '重新预约').click()
  await chooseDay(page, MONDAY)
  await card(page, '城西店').getByRole('button', { name: '城西店' }).click()
  await expect(page).toHaveTitle('门店预约')
  await button(page, /^14:00/).click()
  await button(page, '确定').dblclick()

  await expect(button(page, new RegExp(`^${MONDAY}`))).toHaveAttribute('aria-pressed', 'true')
  await takeSlot(page, '湖畔店')
  await expect(page).toHaveTitle('提交订单')
  expect(await visits(page)).toEqual([
    [102, 100401],
    [101, 100801],
  ])
})

test('two customers change to the last free time: one gets it, the other keeps the old time', async ({
  browser,
  context,
  page,
  backend,
}) => {
  const { chain } = backend
  const own = chain.orders.find(({ hasWorkdayPrice }) => hasWorkdayPrice)!
  const rival = { ...own, userId: 2, orderId: 1, orderNo: 'RIVAL', storeId: 103 }
  chain.orders.push(rival)
  const [oldDate, oldTime] = [own.reserveTime.slice(0, 10), own.reserveTime]
  const placesBefore = placesLeft(chain, storeOf(backend, 104), oldDate, '14:00')

  const elsewhere = await browser.newContext({ baseURL: backend.url, timezoneId: 'Asia/Shanghai' })
  await remember(elsewhere, { login_token: 'account-2', storageCity: HANGZHOU })
  const other = await elsewhere.newPage()
  await asCustomer(context)
  await Promise.all([
    open(page, `/reserveTime?orderNo=${own.orderNo}`),
    open(other, '/reserveTime?orderNo=RIVAL'),
  ])
  await expect(slot(page, '钱江新城店', '14:00')).toContainText('已预约')
  await expect(slot(page, '钱江新城店', '14:00')).toBeInViewport({ ratio: 0.99 })

  await chooseDay(page, nextWeekday(0))
  await card(page, '钱江新城店').getByRole('button', { name: '钱江新城店' }).click()
  await expect(page).toHaveTitle('门店预约')
  await expect(button(page, /^14:00/)).toHaveAttribute('aria-pressed', 'true')
  await page.goBack()
  await takeSlot(page, '钱江新城店')
  await expect(page.getByText('因本次修改的时间产生了价格变动')).toBeVisible()
  await page.keyboard.press('Escape')

  // 城西店 has one place per time
  for (const customer of [page, other]) {
    await chooseDay(customer, MONDAY)
    await slot(customer, '城西店', '14:00').click()
  }
  backend.loseReply(CHANGE)
  await takeSlot(page, '城西店')
  await expect(page).toHaveURL(/orderList/)
  expect(sent(backend, CHANGE)).toHaveLength(1)
  expect(own).toMatchObject({ storeId: 102, reserveTime: `${MONDAY} 14:00:00`, moves: 1 })
  expect(placesLeft(chain, storeOf(backend, 104), oldDate, '14:00')).toBe(placesBefore + 1)

  await slot(other, '城西店', '14:00').click()
  await expect(other.getByText('这个时间刚刚被约走了，请换一个时间')).toBeVisible()
  await expect(slot(other, '城西店', '14:00')).toHaveCount(0)
  expect(rival).toMatchObject({ storeId: 103, reserveTime: oldTime })
  await elsewhere.close()
})

test("an employee's link logs the customer in, excludes weekends, and allows another store", async ({
  page,
}) => {
  await open(page, `/reservation?ruleId=1&x_stream_id=${STAFF_LINK_TOKEN}&traceId=t1`)
  await expect(button(page, /^已选门店/)).toContainText('城西店')
  await chooseDay(page, nextWeekday(6, 0))
  await expect(shown(page)).toContainText('当日时段已约满')
  await button(page, '更换门店').click()
  await expect(page).toHaveTitle('门店列表')
  await expect(shown(page).getByRole('article')).toHaveCount(4)
  await button(page, /湖畔店/).click()
  await button(page, '确认').click()

  await expect(button(page, /^已选门店/)).toContainText('湖畔店')
  await button(page, '查看其它日期').click()
  await page.getByRole('dialog').getByRole('button', { name: MONDAY }).click()
  await button(page, '确认时间').click()
  await button(page, '14:00').click()
  await button(page, '确认').click()
  await expect(page).toHaveURL(/payment\?traceId=t1/)
  expect(await bookings(page)).toMatchObject([
    { storeId: 101, reserveTime: `${MONDAY} 14:00:00`, isSelected: true, products: [{ productId: 100401 }] },
  ])
})

test("an employee's link to a product that is no longer sold says so", async ({ backend, page }) => {
  const [rule] = staffRules()
  rule.buy_product_info[0].id = 1
  backend.answer('GET /project_crm/mobile/activityRule/getRule', () => rule)
  await open(page, `/reservation?ruleId=1&x_stream_id=${STAFF_LINK_TOKEN}`)
  await expect(button(page, '查看其他产品')).toBeVisible()
})

test('the customer books a viewing in another city', async ({ context, page, backend }) => {
  const order = backend.chain.orders.find(({ viewing }) => viewing?.isOnline && !viewing.booked)!
  // the time of the notice only limits the days
  order.viewing!.noticeTime = ''
  order.photos = Array.from({ length: 60 }, () => order.photos[0])
  await asCustomer(context)
  // without a booked viewing there is no result
  await open(page, `/lookPhoto/result/${order.orderNo}`)
  await expect(button(page, '在线看片')).toBeVisible()
  // the bar below many photos still marks the current one
  expect((await shown(page).locator('.bar .current').boundingBox())!.width).toBeGreaterThan(1)
  await button(page, '门店看片').click()
  await button(page, /^已选城市/).click()
  await button(page, /^上海/).first().click()
  await button(page, /^选择门店/).click()
  await button(page, /静安店/).click()
  await button(page, '下一周').click()
  const time = await button(page, /^\d\d:00$/)
    .first()
    .innerText()
  await button(page, time).click()
  await button(page, '确认').dblclick()

  await expect(page).toHaveTitle('预约成功')
  expect(order.viewing!.booked).toEqual({ storeId: 110, time: expect.stringContaining(time) })
  await page.reload()
  await expect(shown(page)).toContainText('预约门店:静安店')
})

test('the customer books a custom plan step by step, and skips one booking', async ({
  context,
  page,
  backend,
}) => {
  await asCustomer(context)
  await open(page, '/plans')
  await button(page, 'Show the plans').click()
  const custom = page.getByRole('region', { name: '自选拍摄方案' })
  await custom.getByRole('article').first().getByRole('button', { name: '本店拍摄' }).click()
  await expect(custom.getByRole('radio')).toBeChecked()
  await button(page, '去预约').click()

  await button(page, '下一周').click()
  await button(page, '跳过这个订单').click()
  await expect(shown(page).getByRole('listitem')).toHaveText(['01 已跳过', '02 正在选择...'])
  await tapAgain(page, '跳过这个订单')
  await expect(page.getByText('已经到最后了')).toBeVisible()
  await button(page, '查看其它日期').click()
  await page.getByRole('dialog').getByRole('button', { name: MONDAY }).click()
  await button(page, '确认时间').click()
  await button(page, '14:00').click()
  await button(page, '确认').click()
  await expect(page).toHaveTitle('提交订单')
  expect(await bookings(page)).toMatchObject([
    { isSelected: false, products: [{ productId: 100401 }, { productId: 100801 }] },
    { isSelected: true, storeId: 105, products: [{ productId: 200301 }] },
  ])
  const common = { page_name: '预约拍摄', sku_id: '200301' }
  await expect
    .poll(() => Object.fromEntries(backend.events.map(({ event, properties }) => [event, properties])))
    .toMatchObject({
      planSelect: { plan_name: '自选方案', store_id: 105 },
      other_date_click: common,
      confirm_date_click: { ...common, reserve_date: MONDAY },
      occupy_show_result: { reserve_date: MONDAY, reserve_info: expect.arrayContaining(['14:00']) },
      reserve_time_click: { ...common, text: '14:00' },
      reservationTimeSelect: { store_id: 105, reserve_time: `${MONDAY} 14:00:00` },
    })
})

test('after a lost connection the customer can try again, and nothing is saved halfway', async ({
  context,
  page,
  backend,
}) => {
  // a read is tried on both main gateways
  const lose = (call: string, tries = 2) =>
    Array.from({ length: tries }, () => backend.failOnce(call, { hangUp: true }))
  lose(`${TIMES}/multi_state`)
  lose(`${TIMES}/multi_list_one_day`)
  for (const call of ['user/getUserLabels', 'reservationActivity/info', 'appointmentActivity/calendar'])
    lose(`POST /bsc-support/${call}`, 1)
  await asCustomer(context)
  await bookProduct(page)
  await button(page, '重新加载').click()
  await chooseDay(page, MONDAY)

  lose(`${TIMES}/multi_list_one_store`)
  await card(page, '湖畔店').getByRole('button', { name: '湖畔店' }).click()
  await button(page, '重新加载').click()
  await button(page, /^14:00/).click()

  for (const [call, tries] of [
    ['POST /bsc-support/reservationResource/getReservationResource', 1],
    ['POST /project_trade_domain/product/product/queryAdjustList', 2],
  ] as const) {
    lose(call, tries)
    await tapAgain(page, '确定')
    await expect.poll(() => sent(backend, call)).toHaveLength(tries)
    await expect(button(page, '确定')).toBeEnabled()
  }
  expect(await bookings(page)).toMatchObject([{ isSelected: false, reserveTime: '' }])
  await tapAgain(page, '确定')
  await expect(page).toHaveTitle('提交订单')
})

test('invalid addresses open a usable page', async ({ context, page, backend }) => {
  const order = backend.chain.orders.find(({ keepsStore }) => keepsStore)!
  await asCustomer(context)
  await open(
    page,
    `/store/reserveTime?orderNo=${order.orderNo}&shopId=x&reserveTime=2026-13-45&startDate=%&preReserveTime=7`,
  )
  await expect(button(page, /^10:00/)).toHaveAttribute('aria-pressed', 'true')
  const free = freeTimes(
    backend.chain,
    storeOf(backend, order.storeId),
    order.reserveTime.slice(0, 10),
    order,
  )
  await expect(button(page, /^\d\d:\d\d/)).toHaveText(free)

  for (const [address, text] of [
    ['/reserveTime?orderNo=constructor', '重新加载'],
    ['/reservation?ruleId=99', '查看其他产品'],
    ['/lookPhoto/appointment/none', '重新加载'],
    ['/multiStoreScheme', '查看其他产品'],
  ]) {
    await page.goto('about:blank')
    await open(page, address)
    await expect(button(page, text)).toBeVisible()
  }
})

test('a time can be booked while its day is still loading', async ({ context, page, backend }) => {
  await asCustomer(context)
  await bookProduct(page)
  const days = backend.hold(`${TIMES}/multi_state`, ({ dateStart }) => dateStart === MONDAY)
  await button(page, '日历').click()
  await page.getByRole('dialog').getByRole('button', { name: MONDAY }).click()
  await button(page, '确认时间').click()
  await days.arrived
  await takeSlot(page, '湖畔店')
  await expect(page.locator('.notice')).toHaveText('加载中')
  days.release()
  await expect(page).toHaveTitle('提交订单')
  expect(await bookings(page)).toMatchObject([{ nodes: { 100401: { price: { price: 229 } } } }])
})

test('the days stay where the customer has scrolled them when their notes arrive', async ({
  context,
  page,
  backend,
}) => {
  await asCustomer(context)
  const notes = backend.hold(CALENDAR)
  await bookProduct(page)
  await notes.arrived
  const later = button(page, new RegExp(`^${dateText(Date.now() + 10 * DAY)}`))
  await later.scrollIntoViewIfNeeded()
  notes.release()
  await expect(shown(page).getByRole('article')).toHaveCount(10)
  await page.waitForTimeout(500)
  await expect(later).toBeInViewport()
})

test('a late reply for another day is ignored', async ({ context, page, backend }) => {
  await asCustomer(context)
  await bookProduct(page)
  const tuesday = nextWeekday(2, 2)
  const late = backend.hold(`${TIMES}/multi_list_one_day`, ({ date }) => date === tuesday)
  await chooseDay(page, nextWeekday(0))
  await chooseDay(page, tuesday)
  await late.arrived
  await expect(shown(page).getByRole('article')).toHaveCount(0)
  await chooseDay(page, MONDAY)
  await expect(card(page, '湖畔店')).toBeVisible()
  const reply = page.waitForResponse(
    response =>
      !!response.request().postData()?.includes(`"date":"${tuesday}"`) && response.url().includes('one_day'),
  )
  late.release()
  await (await reply).finished()
  await expect(card(page, '湖畔店').getByRole('button', { name: /^\d\d:\d\d/ })).toHaveText(
    freeTimes(backend.chain, storeOf(backend, 101), MONDAY),
  )
})

test('an order keeps its time when the new one was just taken, and the page shows that time as full', async ({
  context,
  page,
  backend,
}) => {
  const { chain } = backend
  const order = chain.orders.find(({ keepsStore }) => keepsStore)!
  const { reserveTime } = order
  await asCustomer(context)
  await open(page, `/reserveTime?orderNo=${order.orderNo}`)
  await expect(card(page, '钱江新城店')).toBeVisible()
  await page.evaluate(() => (location.hash = '#/reservation'))
  await button(page, '查看其它日期').click()
  await page.getByRole('dialog').getByRole('button', { name: MONDAY }).click()
  await button(page, '确认时间').click()
  await button(page, '14:00').click()

  const rival = { ...order, userId: 2, orderId: 1, orderNo: 'RIVAL', reserveTime: `${MONDAY} 14:00:00` }
  while (placesLeft(chain, storeOf(backend, order.storeId), MONDAY, '14:00')) chain.orders.push({ ...rival })
  await button(page, '确认').click()
  await page.getByRole('dialog', { name: '提示' }).getByRole('button', { name: '确认' }).click()
  await expect(page.getByText('这个时间刚刚被约走了，请换一个时间')).toBeVisible()
  await expect(button(page, '14:00 不可约')).toHaveAttribute('aria-pressed', 'false')
  await expect(button(page, /^选择时间/)).toBeVisible()
  expect(order.reserveTime).toBe(reserveTime)
})

test.describe('abroad', () => {
  test.use({ timezoneId: 'America/Los_Angeles' })

  test('the time of an order changes to the tapped one, also after a lost connection', async ({
    context,
    page,
    backend,
  }) => {
    const order = backend.chain.orders.find(({ keepsStore }) => keepsStore)!
    await asCustomer(context)
    // the phone's clock is a day fast
    await page.clock.install({ time: Date.now() + DAY })
    const today = new RegExp(`^${dateText(Date.now())} 周`)
    // this page creates the booking from the order
    await open(page, `/reserveTime?orderNo=${order.orderNo}`)
    await expect(card(page, '钱江新城店')).toBeVisible()
    await expect(button(page, today)).toHaveText(/今天/)
    await page.evaluate(() => (location.hash = '#/reservation'))
    const dialog = page.getByRole('dialog', { name: '提示' })
    await expect(dialog).toContainText('设备时间非标准北京时间')
    await dialog.getByRole('button', { name: '确认' }).click()
    await expect(button(page, /^已选门店/)).toBeDisabled()
    await expect(button(page, today)).toContainText('(今)')

    await button(page, '查看其它日期').click()
    await expect(button(page, new RegExp(`^${fullDay()} 已约满`))).toBeVisible()
    await page.getByRole('dialog').getByRole('button', { name: MONDAY }).click()
    await button(page, '确认时间').click()
    await button(page, '14:00').click()
    backend.failOnce(CHANGE, { hangUp: true })
    for (const tries of [1, 2]) {
      await page.clock.fastForward(500)
      await button(page, '确认').click()
      await expect(dialog).toContainText(`预约时间：${MONDAY} 14:00:00`)
      await dialog.getByRole('button', { name: '确认' }).click()
      await expect.poll(() => sent(backend, CHANGE)).toHaveLength(tries)
      await expect(dialog).toHaveCount(0)
    }
    await expect(page).toHaveURL(/orderList/)
    expect(order).toMatchObject({ reserveTime: `${MONDAY} 14:00:00`, moves: 1 })
  })
})
