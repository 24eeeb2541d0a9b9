import { home } from '../backend/areas/home'
import { toOrderReply } from '../backend/areas/orders'
import { Refusal } from '../backend/reply'
import type { Backend } from '../backend/server'
import type { RecommendReply } from '../src/studio/home/records'
import { orderBy } from '../backend/data/orderSeed'
import { loginBySms } from './accountSteps'
import { asCustomer, expect, HANGZHOU, open, remember, test } from './fixtures'

const SHANGHAI = { code: '310100000', name: '上海' }
const BANNERS = 'POST /bsc-guide/banner/getBannerListGroupByType'
const STORIES = 'GET /appointment_platform/index/index/article'
const RECOMMENDED = 'GET /appointment_platform/product/product/get_brand_recommend'
const HOT_PRODUCTS = 'GET /project_guide_domain/recommend/recommend/hot_products'

/** Refuses a call until it is restored. Once would not be enough: the tab repeats it each time it is shown. */
const refuse = (backend: Backend, call: string) =>
  backend.answer(call, () => {
    throw new Refusal('服务繁忙')
  })
const restore = (backend: Backend, call: string) => backend.answer(call, home[call])

test('a visitor sees products, stories and brand lines, and opens a product', async ({
  backend,
  context,
  page,
}) => {
  await remember(context, { storageCity: HANGZHOU })
  await open(page, '/')
  await expect(page.getByText('所选城市：杭州')).toBeVisible()
  await expect(page.getByRole('heading', { name: 'ZEVA STORY' })).toBeVisible()
  await expect(page.getByText('你不登录，我就不走啦')).toBeVisible()

  const brands = page.getByRole('tablist')
  await brands.getByRole('tab', { name: '青禾映大师' }).click()
  await expect(brands.getByRole('tab', { name: '青禾映大师' })).toHaveAttribute('aria-selected', 'true')
  const masterLine = page.getByRole('img', { name: '青禾映大师' })
  await expect(masterLine).toBeInViewport()
  // the selected tab leads back to the start of its section
  await page.getByRole('button', { name: '探索更多' }).nth(1).hover()
  await page.mouse.wheel(0, 400)
  await expect(masterLine).not.toBeInViewport()
  await brands.getByRole('tab', { name: '青禾映大师' }).click()
  await expect(masterLine).toBeInViewport()

  await page.getByRole('button', { name: '最美证件照' }).click()
  await expect(page).toHaveURL(/#\/prodDetail\/blue\/1001\/1001/)
  await expect
    .poll(() => backend.events.find(({ event }) => event === 'home_moduleClick')?.properties)
    .toMatchObject({ product_id: '1001', content_id: 1001, cur_spm: '1001.1001.m1002_loc5.1' })
})

test('the last content is shown at once, also without a network', async ({ backend, context, page }) => {
  await remember(context, { storageCity: HANGZHOU })
  await open(page, '/')
  await expect(page.getByText('最美证件照')).toBeVisible()
  for (const gateway of ['gateway-1', 'gateway-2', 'business'] as const) backend.breakGateway(gateway)
  await page.reload()
  await expect(page.getByText('最美证件照')).toBeVisible()
  await expect(page.getByText('重新加载')).toHaveCount(0)
})

test('the page offers a retry when nothing could be loaded', async ({ backend, page }) => {
  const parts = [BANNERS, STORIES, RECOMMENDED, HOT_PRODUCTS]
  for (const part of parts) refuse(backend, part)
  await open(page, '/')
  await expect(page.getByText('网络开小差了')).toBeVisible()
  for (const part of parts) restore(backend, part)
  await page.getByRole('button', { name: '重新加载' }).click()
  await expect(page.getByText('我要拍照')).toBeVisible()
  await expect(page.getByRole('region', { name: '人气热卖' })).toBeVisible()
})

test('a failed section does not affect the others, and shows no content of another city', async ({
  backend,
  context,
  page,
}) => {
  await remember(context, { storageCity: HANGZHOU })
  const stories = page.getByRole('heading', { name: 'ZEVA STORY' })
  const banners = page.getByRole('button', { name: '查看活动' })
  const brandLine = page.getByRole('img', { name: '青禾映大师' })

  refuse(backend, BANNERS)
  await open(page, '/')
  await expect(stories).toBeVisible()
  await expect(brandLine).toBeVisible()
  await expect(banners).toHaveCount(0)

  restore(backend, BANNERS)
  refuse(backend, STORIES)
  await page.getByRole('button', { name: '切换城市' }).click()
  await page.getByRole('button', { name: SHANGHAI.name, exact: true }).first().click()
  await expect(banners.first()).toBeVisible()
  await expect(brandLine).toBeVisible()
  await expect(stories).toHaveCount(0)

  // the customer returns to the tab
  restore(backend, STORIES)
  await page.getByRole('button', { name: '我的', exact: true }).click()
  await page.getByRole('button', { name: '首页', exact: true }).click()
  await expect(stories).toBeVisible()
})

test('a late reply for the previous city is ignored', async ({ backend, context, page }) => {
  await remember(context, { storageCity: HANGZHOU })
  const hangzhou = backend.hold(HOT_PRODUCTS, ({ cityId }) => cityId === HANGZHOU.code)
  backend.answer(HOT_PRODUCTS, ({ data }) => {
    const productName = data.cityId === HANGZHOU.code ? '杭州限定' : '上海限定'
    return [
      {
        productId: 1,
        productName,
        brand: 'zeva_blue',
        size: 1,
        imgThumbnailHost: '/pictures',
        imgPath: '/a',
      },
    ]
  })
  await open(page, '/')
  await page.getByRole('button', { name: '切换城市' }).click()
  await page.getByRole('button', { name: SHANGHAI.name, exact: true }).first().click()
  await expect(page.getByText('所选城市：上海')).toBeVisible()
  await expect(page.getByText('上海限定')).toBeVisible()

  const late = page.waitForResponse(reply => reply.url().includes(`hot_products?cityId=${HANGZHOU.code}`))
  hangzhou.release()
  await (await late).finished()
  await page.evaluate(() => new Promise(requestAnimationFrame))
  await expect(page.getByText('上海限定')).toBeVisible()
})

test('the card of an unpaid order shows the time left and opens the payment', async ({
  backend,
  context,
  page,
}) => {
  await asCustomer(context)
  await open(page, '/')
  const card = page.getByRole('complementary', { name: '当前订单' })
  await expect(card).toContainText(/请在2[67]:\d\d内完成支付/)

  // the card collapses while scrolling; the first tap only expands it
  await page.getByRole('heading', { name: '人气热卖' }).scrollIntoViewIfNeeded()
  await card.getByRole('button', { name: '展开订单' }).click()
  await card.getByRole('button', { name: '等待支付，去处理' }).click()
  const unpaid = orderBy(backend.chain, 'unpaid')
  await expect(page).toHaveURL(new RegExp(`#/repayment/${unpaid.orderNo}`))

  backend.chain.orders = [orderBy(backend.chain, 'unpaid at the desk')]
  await page.goBack()
  await expect(card).toContainText('请在门店完成支付')
  await card.getByRole('button', { name: '等待支付，去处理' }).click()
  await expect(page).toHaveURL(/home\/orderList/)

  backend.answer('GET /appointment_platform/order/order/index_order', () => ({ orderInfo: [] }))
  await page.getByRole('navigation').getByText('首页', { exact: true }).last().click()
  await expect(page.getByRole('heading', { name: '人气热卖' })).toBeVisible()
  await expect(card, 'without a current order').toHaveCount(0)
})

test('a missed viewing of a large order can only be changed by phone', async ({ backend, context, page }) => {
  await asCustomer(context)
  backend.answer('GET /appointment_platform/order/order/index_order', ({ chain }) => ({
    indexStatus: 'over_look_photo',
    pendingSort: 0,
    orderInfo: {
      ...toOrderReply(chain, orderBy(chain, 'ready to view')),
      lookPhotoInfo: { isBigOrder: true },
    },
  }))
  await open(page, '/')
  await page.getByRole('button', { name: '看片已过号，去处理' }).click()
  await expect(page.getByRole('dialog')).toContainText('请致电门店修改，电话:400-000-0000')
  await expect(page.getByRole('button', { name: '拨打电话' })).toBeVisible()
})

test('whoever has chosen poses is shown them', async ({ backend, context, page }) => {
  await asCustomer(context)
  backend.answer('GET /appointment_platform/order/order/index_order', ({ chain }) => ({
    indexStatus: 'wait_photography',
    pendingSort: 0,
    orderInfo: {
      ...toOrderReply(chain, orderBy(chain, 'ready to view')),
      // the back end may send the number as text
      shootingBeforeChoose: { needChoosePoses: '2' },
    },
  }))
  await open(page, '/')
  await page.getByRole('button', { name: '等待摄影，去处理' }).click()
  await expect(page).toHaveURL(/clothes\/preview/)
})

test('consent to new agreements is sent once', async ({ backend, context, page }) => {
  await page.clock.install()
  await remember(context, { storageCity: HANGZHOU, hasShownPopup: true })
  backend.answer('POST /bsc-support/userProtocol/accessWhiteUrls/getUserProtocols', ({ token }) => [
    { userProtocolKey: 'content_protocol', userProtocolName: '社区公约', updateVersion: !!token },
    { userProtocolKey: 'blue_user_protocol', userProtocolName: '服务协议', updateVersion: !!token },
    { userProtocolKey: 'third_protocol', userProtocolName: '共享清单', updateVersion: !!token },
  ])
  // no reply, so that both taps come before it
  backend.hold('POST /bsc-support/userProtocol/setUserProtocol')
  // the home tab opens for the first time after the login
  await open(page, '/welcome')
  await loginBySms(page, '13800000001')
  const dialog = page.getByRole('dialog', { name: '协议更新' })
  await expect(dialog).toContainText('本次《服务协议》和《共享清单》的更新')
  await dialog.getByRole('button', { name: '我已阅读并同意' }).dblclick()
  await expect(dialog).toHaveCount(0)
  await expect
    .poll(() =>
      backend.requests.filter(({ call }) => call.includes('setUserProtocol')).map(({ data }) => data),
    )
    .toEqual([{ userProtocolKeys: ['blue_user_protocol', 'third_protocol'] }])
})

test('an order with an unknown stage shows no card', async ({ backend, context, page }) => {
  await asCustomer(context)
  const orderInfo = toOrderReply(backend.chain, backend.chain.orders[0])
  backend.answer('GET /appointment_platform/order/order/index_order', () => ({
    indexStatus: 'brand_new',
    orderInfo,
  }))
  const code = page.waitForResponse(/CurrentOrder.*\.js/)
  await open(page, '/')
  await (await code).finished()
  await expect(page.getByRole('tab', { name: '青禾映大师' })).toBeVisible()
  await expect(page.getByRole('complementary', { name: '当前订单' })).toHaveCount(0)
})

test('after a change of city, the tab of a new brand line opens the right section', async ({
  backend,
  context,
  page,
}) => {
  await remember(context, { storageCity: HANGZHOU })
  backend.answer(BANNERS, () => ({}))
  backend.answer(RECOMMENDED, call =>
    (home[RECOMMENDED](call) as RecommendReply[]).filter(
      ({ brand }) => !brand.includes('gold') || call.data.cityId === SHANGHAI.code,
    ),
  )
  await open(page, '/')
  const gold = page.getByRole('tab', { name: '青禾映大师' })
  await expect(page.getByRole('tab').first()).toBeVisible()
  await expect(gold).toHaveCount(0)
  await page.getByRole('button', { name: '切换城市' }).click()
  await page.getByRole('button', { name: SHANGHAI.name, exact: true }).first().click()
  await gold.click()
  await expect(page.locator('.section').nth(1)).toBeInViewport({ ratio: 0.5 })
})

test('on a day of mourning the buttons are grey, but the photos are not', async ({
  backend,
  context,
  page,
}) => {
  await remember(context, { storageCity: HANGZHOU })
  backend.answer('GET /appointment_platform/common/config/style', () => ({ theme: 'normal', isGray: true }))
  await open(page, '/')
  await expect(page.getByRole('navigation', { name: '快捷入口' })).toHaveCSS('filter', 'grayscale(1)')
  const product = page.getByRole('button', { name: '最美证件照' })
  expect(await product.evaluate(card => card.closest('.turns-gray'))).toBeNull()
})
