import type { Locator, Page } from '@playwright/test'
import { DAY, dateText } from '../backend/data/times'
import type { Backend } from '../backend/server'
import { beijingMoment } from '../src/core/time'
import { button, follow, loginBySms, sentTo, shown } from './accountSteps'
import { atCashier, chooseMonday, logInAs, newOrders, payButton, seeOrdersTab, takeSlot } from './checkout'
import { doubleTap, expect, HANGZHOU, readToast, remember, tapTwice, test } from './fixtures'

const PAGE = '/pagesA/product/prodDetail/index'
const NODE = 'GET /project_guide_domain/product/zeva_product/area_category_product'
const OCCUPY = 'POST /appointment_platform/product/product/check_product_could_occupy'
const MATCH = 'POST /appointment_platform/shop_cart/multi_match_stores'
const NO_CONNECTION = '网络异常，请切换网络后重试～'

const visit = (page: Page, query: string) => page.goto(`/#${PAGE}?${query}`)
const picker = (page: Page, name = '选择拍摄产品') => page.getByRole('dialog', { name })
const group = (sheet: Locator, name: string) => sheet.getByRole('group', { name, exact: true })
const option = (sheet: Locator, groupName: string, name: string) =>
  group(sheet, groupName).getByRole('button', { name })
const total = (sheet: Locator) => sheet.locator('strong')
const heading = (page: Page) => shown(page).getByRole('heading', { level: 1 })
const eventsOf = (backend: Backend, name: string) => () =>
  backend.events.filter(({ event }) => event === name).map(({ properties }) => properties)

/** Breaks all attempts of a call until the returned function is called. */
async function cutOff(page: Page, call: string) {
  const matches = ({ pathname }: URL) => pathname.endsWith(call.split(' ')[1])
  await page.route(matches, route => route.abort())
  return () => page.unroute(matches)
}

async function pay(page: Page, amount: string) {
  await expect(payButton(page)).toContainText(`￥${Number(amount)}`)
  await payButton(page).click()
  await atCashier(page, '微信支付', amount, '确认支付')
  await seeOrdersTab(page)
}

/** Removes coupons and gift cards, so that only the catalogue's rules apply. */
const withoutCredit = ({ chain }: Backend) =>
  Object.assign(chain.customers[0], { coupons: [], giftCards: [] })

test.beforeEach(({ page }) => page.clock.install())

test('a visitor opens an old link, picks products and pays the price of the picker', async ({
  context,
  page,
  backend,
}) => {
  withoutCredit(backend)
  await remember(context, { storageCity: HANGZHOU })
  await visit(page, 'brand=blue&pickPid=1004')
  await expect(shown(page).locator('header').first()).toContainText('职业形象照¥259.00¥299.00起')
  await expect(button(page, '取消和退款规则')).toBeAttached()
  await button(page, '请选择拍摄产品').click()
  await loginBySms(page, '13800000001')

  await button(page, '立即预约').click()
  const sheet = picker(page)
  await expect(total(sheet)).toHaveText('¥259.00')
  await option(sheet, '产品类型', '半身').click()
  await option(sheet, '产品类型', '经典灰').click()
  await expect(total(sheet)).toHaveText('¥378.90')
  await option(sheet, '半身升级体验', '单人特写').click()
  await option(sheet, '半身拍摄人数', '增加').click()
  await expect(option(sheet, '半身升级体验', '单人特写')).toBeDisabled()
  await option(sheet, '半身造型', '妆发造型').click()
  await option(sheet, '半身宫格', '九宫格 8折').click()
  await option(sheet, '原木相框尺寸及颜色', '大号原木色').click()
  await option(sheet, '大号原木色', '增加').click()
  // 339 + 80 for the second person, 2 × 50, 8 × 40 × 0.8, and frames for 39.9 + 2 × 59.9
  await expect(total(sheet)).toHaveText('¥934.70')

  // the picks stay after a note and after a visit to the page of times
  await sheet.getByRole('button', { name: '查看说明' }).click()
  await expect(page.getByText('请先打电话给门店，我们帮你留好场地。')).toBeVisible()
  await page.goBack()
  await expect(heading(page)).toHaveText('职业形象照')
  await tapTwice(button(page, '确 定'))
  await expect(page).toHaveURL(/#\/reserveTime\?brand=blue/)
  expect(sentTo(backend, 'multi_match_stores')).toHaveLength(1)
  await page.goBack()
  await button(page, /^已选.*半身-九宫格/).click()
  await expect(total(sheet)).toHaveText('¥934.70')
  await button(page, '确 定').click()

  await chooseMonday(page)
  await takeSlot(page, '湖畔店')
  await expect(shown(page).getByText('妆发造型-九宫格')).toBeVisible()
  await pay(page, '934.70')
  expect(newOrders(backend)).toMatchObject([
    {
      status: 'wait_shooting',
      lines: [{ skuId: 100403, people: 2, extraPhotos: 8, services: [{ name: '妆发造型', peopleNum: 2 }] }],
      retailOrders: [
        {
          articles: [
            { skuName: '大号原木色', num: 2 },
            { skuName: '标准款', num: 1 },
          ],
        },
      ],
    },
  ])
  await expect
    .poll(eventsOf(backend, 'product_select_detail'))
    .toContainEqual(
      expect.objectContaining({ sku_ids: ['80', '100403'], service_ids: ['803', '801', '601'] }),
    )
})

test('the products of a package are picked category by category, at a lower price', async ({
  context,
  page,
  backend,
}) => {
  withoutCredit(backend)
  await logInAs(context, 1)
  await visit(page, 'brand=blue&pickPid=1006')
  await button(page, /^去选套餐/).click()
  const [together, alone] = [picker(page, '选择合影拍摄产品'), picker(page, '选择单人拍摄产品')]
  await option(together, '产品类型', '闺蜜写真-彩色').click()
  await expect(group(together, '产品类型').getByRole('button', { pressed: true })).toHaveText('闺蜜写真-彩色')
  await expect(together).not.toContainText('合计')
  await doubleTap(page, button(page, '下一步'))
  await expect(alone).toBeVisible()
  await page.evaluate(() => history.back())
  await expect(group(together, '产品类型').getByRole('button', { pressed: true })).toHaveText('闺蜜写真-彩色')
  await page.clock.fastForward(500)
  await button(page, '下一步').click()

  await option(alone, '成人', '减少').click()
  await readToast(page, '人数超出限制')
  await expect(group(alone, '成人')).toHaveText('1')
  await option(alone, '儿童', '增加').click()
  await alone.getByRole('button', { name: '立即预约' }).click()
  await expect(page).toHaveURL(/#\/reserveTime\?brand=blue/)

  await chooseMonday(page)
  await takeSlot(page, '湖畔店')
  // 399, 299 + 70 for the child, the package's key ring for 19.9, less 80
  await pay(page, '707.90')
  expect(newOrders(backend)).toMatchObject([
    {
      lines: [100602, 100701].map(skuId => ({ skuId, people: 2, subPackageId: 7021 })),
      discounts: { package: 80 },
      retailOrders: [{ articles: [{ name: '照片钥匙扣' }] }],
    },
  ])
})

test('a gold product in a city without a store can be booked in another city', async ({
  context,
  page,
  backend,
}) => {
  await remember(context, { login_token: 'account-1', storageCity: { code: '500100000', name: '重庆' } })
  await visit(page, 'brand=gold&pickPid=2004&isCrmLive=0')
  await expect(page.getByText('当前城市：重庆')).toBeVisible()
  await expect(heading(page)).toHaveText('创始人合影')
  await expect(button(page, /请选择拍摄产品|立即预约/)).toHaveCount(0)
  await button(page, '点亮城市').click()
  await page.getByRole('dialog', { name: '点亮城市' }).getByRole('button', { name: '关闭' }).click()
  await expect
    .poll(eventsOf(backend, 'light_city_detail'))
    .toMatchObject([{ city_name: '重庆', category_id: 2004 }])

  await button(page, '可预约城市').click()
  await button(page, /^上海/).click()
  await button(page, '立即预约').click()
  const sheet = picker(page)
  // hair and make-up allow at most four people
  await option(sheet, '三人以内拍摄人数', '增加').click({ clickCount: 2 })
  await button(page, '确 定').click()
  await readToast(page, '请选择子产品或升级服务哦～')
  await option(sheet, '三人以内造型', '服装').click()
  await button(page, '确 定').click()
  await expect(page.getByRole('article', { name: '衡山大师店' })).toBeVisible()

  // in another city, the picks stay but the prices change
  backend.chain.products.find(({ spuId }) => spuId === 2004)!.variants[0].price = 2000
  await page.goBack()
  await button(page, '切换城市').click()
  await button(page, /^北京/).click()
  await button(page, /^已选.*三人以内-服装$/).click()
  await expect(total(sheet)).toHaveText('¥3150.00')
})

test('a link with a store books only in that store', async ({ backend, context, page }) => {
  await logInAs(context, 1)
  await visit(page, 'brand=blue&pickPid=1008&storeId=104')
  await button(page, '立即预约').click()
  await expect(button(page, '加入购物车')).toHaveCount(0)
  await expect(picker(page)).toContainText('每位拍摄人已减 20 元')
  await expect(total(picker(page))).toHaveText('¥319.00')
  await button(page, '确 定').click()
  await expect(page).toHaveURL(/#\/store\/reserveTime/)
  await expect(shown(page).getByText('钱江新城店').first()).toBeVisible()

  // a store in 上海 for a customer in 杭州; the link has no brand line
  await follow(page, `${PAGE}?pickPid=1008&storeId=110`)
  await button(page, '立即预约').click()
  await button(page, '确 定').click()
  await expect(page).toHaveURL(/#\/store\/reserveTime/)
  await expect(shown(page).getByText('静安店').first()).toBeVisible()

  backend.answer('POST /appointment_platform/shop_cart/multi_match_stores', () => ({}))
  await follow(page, `${PAGE}?brand=blue&pickPid=1008&storeId=104`)
  await button(page, '立即预约').click()
  await button(page, '确 定').click()
  await readToast(page, '没有可拍摄门店哦～')
  await expect(picker(page)).toBeVisible()
})

test('the picks stay after lost connections and refusals, but not after a reload', async ({
  context,
  page,
  backend,
}) => {
  await logInAs(context, 1)
  let reconnect = await cutOff(page, NODE)
  await cutOff(page, 'POST /sub_package_by_area')
  await cutOff(page, 'GET /product_layer_img')
  await visit(page, 'brand=blue&pickPid=1009')
  await expect(page.getByText('加载失败')).toBeVisible()
  await reconnect()
  await page.clock.fastForward(2000)
  await shown(page).getByRole('button', { name: '重新加载' }).click()

  await button(page, '立即预约').click()
  const sheet = picker(page)
  for (const theme of ['海边', '书店', '雨天']) await option(sheet, '产品类型', theme).click()
  await button(page, '确 定').click()
  await expect(page.getByText('哎呀，拍摄产品太多了')).toBeVisible()
  await page.getByRole('button', { name: '取消', exact: true }).click()
  await option(sheet, '产品类型', '雨天').click()
  backend.answer(OCCUPY, () => false)
  await button(page, '确 定').click()
  await expect(page.getByText('哎呀，拍摄产品太多了')).toBeVisible()
  await page.getByRole('button', { name: '取消', exact: true }).click()
  backend.answer(OCCUPY, () => true)

  for (const call of [OCCUPY, MATCH]) {
    reconnect = await cutOff(page, call)
    await page.clock.fastForward(2000)
    await button(page, '确 定').click()
    await readToast(page, NO_CONNECTION)
    await reconnect()
  }
  await button(page, '确 定').click()
  await expect(page).toHaveURL(/#\/multiReserveTime/)
  await page.goBack()
  await expect(button(page, /^已选.*花房、海边、书店$/)).toBeVisible()

  await page.reload()
  await button(page, '请选择拍摄产品').click()
  await expect(total(sheet)).toHaveText('¥329.00')
})

test('incomplete links open without an error', async ({ page }) => {
  await visit(page, 'brand=blue&pickPid=abc')
  await expect(page).toHaveTitle('首页')

  // without a city there is no brand line
  await follow(page, `${PAGE}?sid=1005`)
  await expect(page).toHaveTitle('选择城市')
  await button(page, '上海').last().click()
  await expect(heading(page)).toHaveText('毕业照')
  await expect(shown(page).locator('header').first()).not.toContainText('¥')

  for (const query of ['brand=blue&pickPid=99', 'brand=blue&pickPid=1004&storeId=105']) {
    await follow(page, `${PAGE}?${query}`)
    await expect(shown(page).getByText('当前选择城市未上线此产品。')).toBeVisible()
    await page.goBack()
    await expect(heading(page)).toHaveText('毕业照')
  }
})

test('the login page opens after a failed sign-in at WeChat', async ({ context, page }) => {
  await remember(context, { storageCity: HANGZHOU, hasWxAuth: true })
  await visit(page, 'brand=blue&pickPid=1004')
  await expect(page).toHaveTitle('登录注册')
})

test('the pop-up is shown once a day, and 加入购物车 opens the current product page', async ({
  context,
  page,
  backend,
}) => {
  const popup = page.getByRole('dialog', { name: '活动' })
  const record = () => page.evaluate(() => JSON.parse(localStorage.getItem('ProdPop-1007')!).expireTimeStamp)
  await logInAs(context, 1)
  await visit(page, 'brand=blue&showPid=1007')
  await expect(popup).toBeVisible()
  expect(Math.abs((await record()) - beijingMoment(dateText(Date.now() + DAY)))).toBeLessThan(1000)

  await Promise.all([page.waitForResponse(/product_layer_img/), page.reload()])
  await button(page, '加入购物车').click()
  await expect(page).toHaveURL(/#\/prodDetail\/blue\/1007\/1007/)
  await expect.poll(eventsOf(backend, 'addToCartClick')).toMatchObject([{ category_id: 1007 }])
  expect(eventsOf(backend, 'popupView')()).toHaveLength(1)

  // a gold product whose link has no brand line
  await follow(page, `${PAGE}?pickPid=2004`)
  await button(page, '加入购物车').click()
  await expect(page).toHaveURL(/#\/prodDetail\/gold\/2004\/2004/)
})
