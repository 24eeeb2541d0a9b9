import type { Page, Route } from '@playwright/test'
import { orderBy } from '../backend/data/orderSeed'
import { dateText, nextWeekday } from '../backend/data/times'
import { beijingMoment } from '../src/core/time'
import { button, field, follow, sentTo, shown } from './accountSteps'
import { asCustomer, expect, open, readToast, tapTwice, test } from './fixtures'
import { chooseFromMenu, tap } from './orderCards'

const FAQ = '/data_center/zeva'
const NO_NETWORK = '网络异常，请切换网络后重试～'

test.beforeEach(async ({ context, page }) => {
  await asCustomer(context)
  await page.clock.install()
})

/** Closes the guide for newcomers, or the tip of the list. */
async function acknowledge(page: Page) {
  await button(page, '我知道了').click()
  await expect(shown(page).getByRole('dialog')).toHaveCount(0)
}

test('the customer changes the time of one order and refunds another, from the floating button', async ({
  backend,
  page,
}) => {
  const card = (label: string) =>
    shown(page).getByRole('article', { name: `订单 ${orderBy(backend.chain, label).orderNo}` })
  const monday = nextWeekday(1, 2)
  await open(page, '/home/orderList')
  await button(page, '客服').click()
  await acknowledge(page)
  backend.failOnce('GET /appointment_platform/order/order/order_list')
  await button(page, '修改时间').click()
  await acknowledge(page)
  await button(page, '重新加载').click()
  await expect(card('unpaid').locator('header')).toContainText('已关闭')
  await expect(card('family line').or(card('today'))).toHaveCount(0)

  await tap(card('paid by both'), '修改预约')
  await button(page, '查看其它日期').click()
  await page.getByRole('dialog').getByRole('button', { name: monday }).click()
  await button(page, '确认时间').click()
  const freeSlot = button(page, /^\d\d:\d\d$/).first()
  const time = await freeSlot.getAttribute('aria-label')
  await freeSlot.click()
  await page.clock.fastForward(1000)
  await button(page, '确认').click()
  await tap(page.getByRole('dialog', { name: '提示' }), '确认')
  await expect(page).toHaveURL(/home\/orderList/)
  await button(page, '客服').click()
  await button(page, '修改门店').click()
  await acknowledge(page)
  await expect(card('paid by both')).toContainText(`${monday} ${time}`)

  await page.goBack()
  await button(page, '退款').click()
  await expect(card('moved twice')).toBeVisible()
  await page.reload()
  await expect(page).toHaveTitle('退款列表')
  await tap(card('limited purchase, nothing to refund'), '申请退款')
  await expect(page.getByRole('dialog')).toContainText('当前订单不可退款')
  await tap(page, '取消')
  await tap(card('refunded, goods to return'), '申请退款')
  await expect(page).toHaveURL(/retailRefundList/)
  await page.goBack()

  await tap(card('moved twice'), '申请退款')
  await page.getByRole('button', { name: '退款原因：' }).click()
  await page.getByRole('radio', { name: '不想拍了' }).click()
  await tap(page, '确 认')
  await tap(page, '提交退款')
  await tap(page, '确认退款')
  await expect.poll(() => orderBy(backend.chain, 'moved twice').refund).toBeDefined()
})

test('a customer without orders sees that there is nothing to refund', async ({ backend, page }) => {
  backend.answer('GET /appointment_platform/order/order/order_list', () => null)
  await open(page, '/customerService/orderList/refund/退款列表')
  await expect(page.getByText('您还没有可退款的订单哦~')).toBeVisible()
})

test('every entry of the service page opens its page and is tracked', async ({ backend, page }) => {
  const entries = [
    ['门店信息', '门店信息', '/storeList'],
    ['会员权益', '会员权益', '/customerService/memberBenefits'],
    ['意见反馈', '意见反馈', '/feedbackTransit'],
    ['自助办理', '修改时间', '/customerService/orderList/appoint/修改预约'],
    ['自助办理', '修改门店', '/customerService/orderList/appoint/修改预约'],
    ['自助办理', '下载照片', '/album'],
    ['自助办理', '裁剪照片', '/cutPhoto/selectPhoto'],
    ['自助办理', '退款', '/customerService/orderList/refund/退款列表'],
    ['自助办理', '开发票', '/invoiceTabs'],
    ['修片服务', '照片调整', '/customerService/detail/aboutPhotoCut'],
    ['猜你喜欢', '拍前准备', '/customerService/detail/aboutShootingReady'],
    ['预约拍摄', '预约拍摄', '/'],
  ]
  await open(page, '/customerService')
  await acknowledge(page)
  for (const [, name, address] of entries) {
    await button(page, new RegExp(`^${name}( |$)`)).click()
    await expect(page).toHaveURL(({ hash }) => decodeURI(hash) === `#${address}`)
    if (address === '/') continue
    // going back would only close what these pages tell first
    if (address.includes('/appoint/')) await acknowledge(page)
    if (address === '/invoiceTabs') await tap(page, '确认')
    await page.goBack()
    await expect(button(page, /^拍前准备/)).toBeVisible()
  }
  const tracked = () =>
    backend.events
      .filter(({ event }) => event === 'service_bannerClick')
      .map(({ properties }) => [properties.banner_area_name, properties.banner_title])
  await expect.poll(tracked).toEqual(entries.map(([area, name]) => [area, name]))
})

test("the hotline's hours follow the server's clock, and calls at night need a confirmation", async ({
  backend,
  page,
}) => {
  const openAt = async (hour: number) => {
    const moment = beijingMoment(`${dateText(Date.now())} ${hour}:00`)
    backend.answer('GET /core_gear/util/getServerTime', () => moment * 1000)
    const serverTime = page.waitForResponse(/getServerTime/)
    await open(page, '/customerService')
    await (await serverTime).finished()
  }
  const dialled = () => page.evaluate('$location.href')
  await page.addInitScript('$location = { href: "" }')
  await openAt(23)
  await acknowledge(page)
  for (const leave of [
    () => page.keyboard.press('Escape'),
    () => tap(page, '取消'),
    () => tap(page, '继续呼叫'),
  ]) {
    expect(await dialled()).toBe('')
    await button(page, '客服热线').click()
    await expect(page.getByRole('dialog')).toContainText('请您09:30-21:30时间段内拨打～')
    await leave()
    await expect(page.getByRole('dialog')).toHaveCount(0)
  }
  expect(await dialled()).toBe('tel:400-000-0000')

  await page.goto('about:blank')
  await openAt(12)
  await button(page, '客服热线').click()
  await expect.poll(dialled).toBe('tel:400-000-0000')
})

test('links open their topic, and broken links a page that says so', async ({ page }) => {
  const overlay = page.getByText('加载中')
  const held: Route[] = []
  await page.route(/aboutShootingReady_2/, route => held.push(route))
  // a picture that fails, and one that never arrives
  for (const end of [() => held.pop()!.abort(), () => page.clock.fastForward(20_000)]) {
    await open(page, '/lobby')
    await follow(page, `/customerService/detail/aboutShootingReady/${encodeURIComponent('100%25')}`)
    await expect(page.getByRole('heading', { name: '拍摄前要准备什么？' })).toBeVisible()
    await expect(page).toHaveTitle('100%25')
    await expect.poll(() => held.length).toBeGreaterThan(0)
    await expect(overlay).toBeVisible()
    await end()
    await expect(overlay).toHaveCount(0)
  }

  for (const [address, text] of [
    ['/customerService/detail/aboutAppointment', '四步约好一次拍摄'],
    ['/customerService/detail/constructor/%E4%', '暂无该问题'],
    ['/customerService/orderList/other/%', '如有疑问请致电小青禾'],
    ['/questions/detail/none', '这个问题没有加载出来'],
    ['/snIndex/none', '参与调研，帮助我们不断改进。'],
  ]) {
    await follow(page, address)
    await expect(shown(page).getByText(text)).toBeVisible()
  }
})

test('a customer finds a question and reports that its answer did not help', async ({ backend, page }) => {
  await open(page, '/home/orderList')
  await chooseFromMenu(page.getByRole('article').first(), '其它问题')
  await expect(page.getByRole('region', { name: '热门问题' })).toContainText('如何开发票？')
  await expect(button(page, '换了手机号怎么办？')).toHaveCount(0)

  const search = async (words: string) => {
    await field(page, '请输入问题简述').fill(words)
    await page.keyboard.press('Enter')
  }
  const list = backend.hold(`GET ${FAQ}/faq/getList`)
  await shown(page).getByRole('search').click()
  await search('没有这个词')
  await expect(page.getByText('请稍等')).toBeVisible()
  list.release()
  await expect(page.getByText('暂无该问题')).toBeVisible()

  backend.answer(`GET ${FAQ}/faq/getInfo`, () => ({
    title: '换号',
    content: '第一行\n第二行<script>throw Error("ran")</script><img src="none:" onerror="throw Error(1)">',
  }))
  await search('手机号')
  await button(page, '换了手机号怎么办？').click()
  await expect(shown(page).locator('.rich-text')).toHaveJSProperty('innerHTML', '第一行<br>第二行<img>')

  await button(page, '未解决').click()
  const refused = async (text: string) => {
    await button(page, '提交').click()
    await readToast(page, text)
  }
  await refused('至少选择一项')
  for (const name of ['功能不好用', '描述不清晰', '规则不合理'])
    await page.getByRole('checkbox', { name }).click()
  await readToast(page, '最多选择两项')
  await refused('请简要描述未解决问题')
  await field(page, '请简要描述未解决问题').fill('找不到入口')
  await field(page, '请输入手机号（选填）').fill('23800000001')
  await refused('请输入正确手机号')
  // as the phone's contacts fill it in
  await field(page, '请输入手机号（选填）').fill('+86 138 0000 0001')
  backend.failOnce(`POST ${FAQ}/feedback/create`, { hangUp: true })
  await refused(NO_NETWORK)
  await field(page, '请输入手机号（选填）').clear()
  await tapTwice(button(page, '提交'))
  await readToast(page, '提交成功')
  await expect(page).toHaveURL(/#\/questions$/)
  expect(backend.chain.inbox.unsolved).toEqual([
    {
      reason: ['bad_function', 'unclear_description'],
      remark: '找不到入口',
      user_state: 'un_solve',
      question_id: 'phone',
      token: expect.stringMatching(/^[\da-z]{12}$/i),
    },
  ])
})

test('feedback is sent unchanged and only once, even after a lost connection', async ({ backend, page }) => {
  await open(page, '/FeedbackForm')
  await page.getByRole('textbox').fill('  \n')
  await button(page, '提交反馈').click()
  await readToast(page, '请填写反馈内容')
  expect(sentTo(backend, '/user/feedback')).toEqual([])

  await page.getByRole('textbox').fill(' 很好 ')
  backend.failOnce('POST /appointment_platform/user/user/feedback', { hangUp: true })
  await button(page, '提交反馈').click()
  await readToast(page, NO_NETWORK)
  await tapTwice(button(page, '提交反馈'))
  await readToast(page, '提交成功！感谢您的反馈')
  expect(backend.chain.inbox.feedback).toEqual([{ userId: 1, content: ' 很好 ' }])
  // nothing is lost any more
  await page.evaluate(() => history.back())
  await expect(page).toHaveURL('about:blank')
})
