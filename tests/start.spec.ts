import type { Page } from '@playwright/test'
import type { Backend } from '../backend/server'
import { stateShape } from '../build/stateShape'
import { asCustomer, expect, HANGZHOU, remember, test } from './fixtures'

const BANNERS = 'POST /bsc-guide/banner/getBannerListGroupByType'
const CART_COUNT = 'POST /bsc-guide/shopCart/count'
const HOME_CALLS = [
  BANNERS,
  'GET /appointment_platform/index/index/article',
  'GET /appointment_platform/product/product/get_brand_recommend',
  'GET /project_guide_domain/recommend/recommend/hot_products',
].sort()

const homeCalls = ({ requests }: Backend) => requests.filter(({ call }) => HOME_CALLS.includes(call))
const products = (page: Page) => page.getByRole('region', { name: '人气热卖' })
const banner = (page: Page) => page.getByRole('button', { name: '查看活动' }).first()

/** Opens the app and delays its code until the returned function is called. */
async function openWithDelayedCode(page: Page, address = '/') {
  let releaseCode = () => {}
  const arrived = new Promise<void>(resolve => (releaseCode = resolve))
  await page.route('**/assets/*.js', route => arrived.then(() => route.continue()))
  await page.goto(address, { waitUntil: 'commit' })
  return releaseCode
}

const visitors = [
  { who: 'a new visitor', records: {}, cityId: '0', gateway: 'gateway-1', token: undefined },
  {
    who: 'a customer with a saved city, gateway and session',
    records: {
      STATE_SNAPSHOT: { value: { city: { userCity: HANGZHOU } }, shape: stateShape() },
      storageCity: { code: '310100000', name: '上海' },
      flyConfigBaseURL: '/gateway-2/',
      'x-stream-id-jssdk': 'kept',
    },
    cityId: HANGZHOU.code,
    gateway: 'gateway-2',
    token: 'kept',
  },
]
for (const { who, records, cityId, gateway, token } of visitors)
  test(`the home tab's data are requested while the app's code loads, and only once: ${who}`, async ({
    page,
    context,
    backend,
  }) => {
    await remember(context, records)
    const releaseCode = await openWithDelayedCode(page)
    await expect
      .poll(() =>
        homeCalls(backend)
          .map(({ call }) => call)
          .sort(),
      )
      .toEqual(HOME_CALLS)
    for (const request of homeCalls(backend)) {
      expect(request).toMatchObject({
        gateway: request.call === BANNERS ? 'business' : gateway,
        data: { cityId },
      })
      expect(request.headers['x-stream-id']).toBe(token)
    }

    releaseCode()
    await expect(products(page)).toBeVisible()
    await expect(banner(page)).toBeVisible()
    expect(homeCalls(backend)).toHaveLength(HOME_CALLS.length)
  })

for (const [when, pause] of [
  ['at once', '00:00'],
  ['after the saved state has expired', '03:00:00'],
])
  test(`the home tab's data are loaded once for a customer who returns ${when}`, async ({
    page,
    context,
    backend,
  }) => {
    await asCustomer(context)
    await page.clock.install()
    const untilLoggedIn = () =>
      expect.poll(() => backend.requests.some(({ call }) => call === CART_COUNT)).toBe(true)
    await page.goto('/', { waitUntil: 'networkidle' })
    await untilLoggedIn()
    await page.clock.fastForward(pause)

    backend.requests.length = 0
    await page.reload()
    await untilLoggedIn()
    const calls = homeCalls(backend)
    expect(calls.map(({ call }) => call).sort()).toEqual(HOME_CALLS)
    expect(calls.find(({ call }) => call === BANNERS)?.data).toMatchObject({ userPlatformUnionId: 'union-1' })
  })

test('the pictures requested while the code loads are those of the first screen', async ({ page }) => {
  const early: string[] = []
  page.on('request', request => request.resourceType() === 'image' && early.push(request.url()))
  const releaseCode = await openWithDelayedCode(page)
  await expect.poll(() => early.join()).toMatch(/(?=.*\/hero\/)(?=.*\/story\/.*\/story\/)/)
  const asked = [...early].sort()

  releaseCode()
  const onScreen = () =>
    [...document.images]
      .filter(image => {
        const { top, left } = image.getBoundingClientRect()
        return top < innerHeight && left < innerWidth && !image.closest('.floating')
      })
      .map(image => image.src)
      .sort()
  await expect.poll(() => page.evaluate(onScreen)).toEqual(asked)
})

test('the screen shows a text while the code loads slowly', async ({ page }) => {
  const releaseCode = await openWithDelayedCode(page)
  await expect(page.getByText('加载中')).toBeVisible()
  releaseCode()
  await expect(products(page)).toBeVisible()
  await expect(page.getByText('加载中')).toHaveCount(0)
})

test('the screen shows an error when the code fails to load', async ({ page }) => {
  await page.route('**/assets/start-*.js', route => route.abort())
  await page.goto('/')
  await expect(page.getByText('请检查网络设置并再次刷新')).toBeVisible()
})

test('the screen shows a message when the browser is too old', async ({ page, expectError }) => {
  expectError(/SyntaxError/)
  await page.route('**/assets/start-*.js', route =>
    route.fulfill({ contentType: 'text/javascript', body: 'newer syntax' }),
  )
  await page.goto('/')
  await expect(page.getByText('浏览器版本过低，请更新后再打开')).toBeVisible()
})

test('floating buttons whose code failed to load appear when the tab is shown again', async ({ page }) => {
  await page.route('**/assets/TouchPoints-*.js', route => route.abort())
  await Promise.all([page.waitForEvent('requestfailed'), page.goto('/')])
  await page.getByRole('button', { name: '全部产品' }).click()
  await page.unrouteAll()
  await page.getByRole('button', { name: '首页' }).click()
  await expect(page.locator('.page:not([inert])').getByRole('button', { name: '客服' })).toBeVisible()
})

test('code whose import was interrupted is imported again', async ({ page }) => {
  let imports = 0
  await page.route('**/assets/PhoneSheet-*.js', route =>
    route.request().resourceType() === 'script' && !imports++ ? route.abort() : route.continue(),
  )
  await page.goto('/')
  await expect.poll(() => imports).toBe(2)
})

test('a tab opened offline appears when the network is back, even if other code still fails', async ({
  page,
  context,
}) => {
  await asCustomer(context)
  await page.goto('/')
  await expect(products(page)).toBeVisible()
  await context.setOffline(true)
  await page.getByRole('button', { name: '订单' }).click()
  await expect(page.getByText('请检查网络设置并再次刷新')).toBeVisible()

  await page.route('**/assets/PullRefresh-*', route => route.abort())
  await context.setOffline(false)
  await expect(page.getByRole('article').first()).toBeVisible()
})

const returns = {
  'when the network is back, even if it was reported too early': async (page: Page, address: string) => {
    const failure = page.waitForEvent('requestfailed', request => request.url() === address)
    await page.evaluate(() => dispatchEvent(new Event('online')))
    await failure
    await page.unrouteAll()
  },
  'when the customer is back on the tab': async (page: Page) => {
    await page.getByRole('button', { name: '全部产品' }).click()
    await expect(page).toHaveTitle('全部产品')
    await page.unrouteAll()
    await page.getByRole('button', { name: '首页' }).click()
  },
}
for (const [when, comeBack] of Object.entries(returns))
  test(`failed pictures are loaded again ${when}`, async ({ page }) => {
    await page.route('**/pictures/**', route => route.abort())
    await page.goto('/')
    // unlike the banners, it does not move out of view
    const picture = page.getByRole('navigation', { name: '快捷入口' }).locator('img').first()
    const width = () => picture.evaluate((image: HTMLImageElement) => image.complete && image.naturalWidth)
    await expect.poll(width).toBe(0)

    await comeBack(page, await picture.evaluate((image: HTMLImageElement) => image.src))
    await expect.poll(width).toBeGreaterThan(0)
  })

test('the app starts when the code for later work fails to load', async ({ page, context, backend }) => {
  await asCustomer(context)
  await page.route('**/assets/lateStart-*.js', route => route.abort())
  await page.goto('/')
  await expect.poll(() => backend.requests.map(({ call }) => call)).toContain(CART_COUNT)
})

test('an early call that fails is repeated', async ({ page, backend }) => {
  backend.failOnce(BANNERS)
  await page.goto('/')
  await expect(banner(page)).toBeVisible()
  expect(backend.requests.filter(({ call }) => call === BANNERS)).toHaveLength(2)
})

test('no call sends the token of a link as referrer', async ({ page, backend }) => {
  await page.goto('/?x_stream_id=secret')
  await expect(products(page)).toBeVisible()
  expect(backend.requests.map(({ headers }) => headers.referer).join()).not.toContain('secret')
})
