import type { BrowserContext, Page } from '@playwright/test'
import { Refusal } from '../backend/reply'
import { asCustomer, expect, HANGZHOU, remember, test } from './fixtures'

/** The current page. Pages below it stay in the document. */
const onTop = (page: Page) => page.locator('section.page:not([inert])')
const cityRow = (page: Page, name: string) =>
  onTop(page)
    .locator('section')
    .getByRole('button', { name: new RegExp(`^${name}`) })
const inHangzhou = (context: BrowserContext) => remember(context, { storageCity: HANGZHOU })

/** The native shell on a phone in 上海. */
const inShanghai = (context: BrowserContext) =>
  context.addInitScript(() => {
    Object.assign(window, {
      $h5plus: {
        isAndroid: true,
        xStreamId: '',
        confirm: async () => 1,
        requestPermission: async () => true,
        onNetworkChange() {},
        askFor: async () => 'granted',
        position: async () => ({ longitude: 121.45, latitude: 31.23 }),
      },
    })
  })

test.describe('without a city', () => {
  test('a link to the choice of a store leads over a city to its stores, and for another city to others', async ({
    page,
  }) => {
    await page.goto('/#/checkStore')
    await page.getByRole('button', { name: '切换城市' }).click()
    await cityRow(page, '上海').click()
    await expect(onTop(page).getByRole('article').filter({ hasText: '静安店' })).toBeVisible()
    await page.getByRole('button', { name: '确认' }).click()
    await expect(page).toHaveTitle('首页')

    await page.getByRole('button', { name: '切换城市' }).click()
    await cityRow(page, '苏州').click()
    await expect(page).toHaveTitle('首页')
    await page.evaluate(() => (location.hash = '#/checkStore'))
    await expect(onTop(page).getByRole('article').filter({ hasText: '观前店' })).toBeVisible()
  })

  test('a link waits for the choice of a city and keeps everything that it carries', async ({
    backend,
    page,
  }) => {
    await page.goto('/?poster=7#/prodDetail/blue/1004/1004/101?tab=2&open=false&sampshare=secret')
    await expect(page).toHaveTitle('选择城市')

    backend.answer('POST /appointment_platform/store/store/get_store_list_by_city_id', () => {
      throw new Refusal('门店暂时查不到')
    })
    await cityRow(page, '上海').click()
    await expect(page.getByRole('status')).toHaveText('门店暂时查不到')
    await expect(page).toHaveTitle('选择城市')
    backend.answer('POST /appointment_platform/store/store/get_store_list_by_city_id', () => [])
    await cityRow(page, '杭州').click()

    await expect(page).toHaveTitle('产品详情')
    const [path, query] = new URL(page.url()).hash.split('?')
    expect(path).toBe('#/prodDetail/blue/1004/1004/101')
    expect(Object.fromEntries(new URLSearchParams(query))).toEqual({ poster: '7', tab: '2', open: 'false' })
  })

  for (const [isChoosing, title] of [
    [false, '产品详情'],
    [true, '选择城市'],
  ] as const)
    test(`once the phone is found, a link leads to ${title}`, async ({ backend, context, page }) => {
      await inShanghai(context)
      const place = backend.hold('GET /bsc-support/location/detail')
      await page.goto('/#/prodDetail/blue/1004')
      await expect(page).toHaveTitle('选择城市')
      await place.arrived
      if (isChoosing) await page.getByPlaceholder('搜索您的城市').click()
      place.release()
      await expect(page.getByText('正在定位')).toHaveCount(0)
      await expect(page).toHaveTitle(title)
    })

  test('the located city is one tap away', async ({ context, page }) => {
    await inShanghai(context)
    await page.goto('/#/city')
    await onTop(page).getByRole('button', { name: '上海' }).first().click()
    await expect(page).toHaveTitle('首页')
    await page.goto('/#/storeList')
    await expect(onTop(page).getByText('切换城市')).toBeVisible()
    await expect(onTop(page).locator('header')).toContainText('所选城市：上海')
  })
})

test('a city is found by its letter and by a part of its name', async ({ context, page }) => {
  await inHangzhou(context)
  await page.goto('/#/city')
  await page.getByRole('navigation').getByRole('button', { name: 'X' }).click()
  await expect(cityRow(page, '西安')).toBeInViewport()
  await expect(cityRow(page, '厦门')).toBeInViewport()

  const search = page.getByPlaceholder('搜索您的城市')
  await search.fill('zhou')
  const found = page.getByRole('region', { name: '搜索结果' }).getByRole('button')
  await expect(found.filter({ hasText: '广州' })).toBeVisible()
  await expect(found.filter({ hasNotText: '州' })).toHaveCount(0)
  await search.fill('火星')
  await expect(page.getByText('你搜索的城市小青禾还没有到达')).toBeVisible()
  await page.goBack()
  await expect(cityRow(page, '西安')).toBeInViewport()
})

test('only the cities that sell a product are offered for it', async ({ context, page }) => {
  await remember(context, {
    storageCity: HANGZHOU,
    familySelectCity: { haveProdCity: [310100000] },
  })
  await page.goto('/#/city?filterCity=true')
  await expect(cityRow(page, '上海')).toBeVisible()
  await expect(onTop(page).locator('section').getByRole('button')).toHaveCount(1)
  await page.getByPlaceholder('搜索您的城市').fill('杭')
  await expect(page.getByRole('button', { name: '杭州 该城市暂未上线此产品' })).toBeDisabled()

  // after the reload there is no city, so only the way home is left
  await page.reload()
  await page.getByRole('button', { name: '回首页看其他产品' }).click()
  await expect(page).toHaveTitle('首页')
})

test('locating anew chooses the city, but for the older page', async ({ backend, context, page }) => {
  await inHangzhou(context)
  await inShanghai(context)
  await page.goto('/#/storeList')
  await expect(page).toHaveTitle('门店选择')
  await page.goto('/#/city')
  await onTop(page).getByRole('button', { name: '刷新定位' }).click()
  await expect(page).toHaveTitle('门店选择')

  await page.goto('/#/pagesB/city/index')
  const located = page.waitForResponse(/location\/detail/)
  await onTop(page).getByRole('button', { name: '刷新定位' }).click()
  await (await located).finished()
  await cityRow(page, '苏州').click()
  await expect(page).toHaveTitle('门店选择')
  const choices = () => backend.events.filter(({ event }) => event === 'city_click')
  await expect.poll(() => choices().map(({ properties }) => properties.city)).toEqual(['上海', '苏州'])
})

test('a brand without a store nearby says where its next one is', async ({ context, page }) => {
  await inShanghai(context)
  await page.goto('/#/city?brand=kids&tag=noStore')
  await expect(page.getByText('离你最近的青禾映儿童门店城市')).toBeVisible()
  await expect(page.getByRole('button', { name: /杭州.*距离1\d\d\.\d\dKM/ })).toBeVisible()
  await page.goto('/#/city?brand=dorve&tag=noStore')
  await expect(page.getByText('有西湖澜序门店城市')).toBeVisible()
})

test.describe('in 杭州', () => {
  test.beforeEach(({ context }) => inHangzhou(context))

  test('a customer finds a store, calls it and sees the way', async ({ page }) => {
    await page.route('**/assets/PhoneSheet-*', route => route.abort())
    await page.goto('/#/storeList')
    await page.getByRole('tab', { name: '青禾映大师' }).click()
    await expect(page.getByRole('article')).toHaveCount(2)
    const store = page.getByRole('article').filter({ hasText: '湖畔大师店' })

    await store.getByRole('button', { name: '联系门店' }).click()
    await expect(page.getByText('网络开小差了')).toBeVisible()
    await page.unrouteAll()
    await store.getByRole('button', { name: '联系门店' }).click()
    await expect(page.getByRole('dialog')).toContainText('全国电话')
    await page.getByRole('button', { name: '取消' }).click()
    await expect(page.getByRole('dialog')).toHaveCount(0)

    await store.getByRole('button', { name: '地图导航' }).click()
    await expect(page).toHaveTitle('湖畔大师店')
    await expect(onTop(page).getByText('上城区南山路 146 号')).toBeVisible()
    await page.getByRole('button', { name: '打开地图' }).click()
    await expect(page).toHaveTitle('地图')
    expect(page.url()).toContain('latitude=30.2432&longitude=120.1573')
  })

  test('another city brings its own stores, from the first tab on', async ({ page }) => {
    await page.goto('/#/storeList')
    await page.getByRole('tab', { name: '青禾映家庭' }).click()
    await expect(page.getByRole('article')).toHaveText(/西溪家庭店/)
    await page.getByRole('button', { name: '切换城市' }).click()
    await cityRow(page, '苏州').click()
    await expect(page.getByText('所选城市：苏州')).toBeVisible()
    await expect(page.getByRole('tab', { name: '全部' })).toHaveAttribute('aria-selected', 'true')
    await expect(page.getByRole('article')).toHaveCount(2)
    await page.getByRole('tab', { name: '青禾映儿童' }).click()
    await expect(page.getByText('暂无门店 敬请期待')).toBeVisible()
  })

  test('a city that is chosen for the bookings alone leaves the app where it is', async ({ page }) => {
    await page.goto('/#/storeList')
    await expect(onTop(page).getByText('所选城市：杭州').first()).toBeVisible()
    await page.goto('/#/city?changeCurrent=false&changeReserve=true')
    await cityRow(page, '苏州').click()
    await expect(page).toHaveTitle('门店选择')
    await expect(onTop(page).getByText('所选城市：杭州').first()).toBeVisible()
  })

  test('a product of a store opens for that store', async ({ backend, page }) => {
    await page.goto('/#/storeList')
    await page
      .getByRole('article')
      .filter({ hasText: '湖畔店' })
      .getByRole('button', { name: '立即预约' })
      .click()
    await expect(page).toHaveTitle('门店详情')
    await page.getByRole('tab', { name: '写真' }).click()
    await expect(page.getByRole('heading', { name: '写真', exact: true })).toBeInViewport()
    await expect(page.getByRole('tab', { name: '写真' })).toHaveAttribute('aria-selected', 'true')
    await page.getByText('情侣日常').click()
    await expect(page).toHaveTitle('产品详情')
    expect(page.url()).toContain('#/prodDetail/blue/1008/1008/101')
    await expect
      .poll(() => backend.events.filter(({ event }) => event === 'reservationClick'))
      .toHaveLength(1)
  })

  test('the family line gets store and city inside the link', async ({ page }) => {
    await page.goto('/#/storeProd/family/107')
    await page.getByText('一家三口').click()
    await expect(page).toHaveTitle('小程序')
    expect(new URL(page.url()).searchParams.get('query')).toBe('spuId=3002&storeId=1107&cityId=330100000')
  })

  for (const [address, call] of [
    ['/#/storeProd/blue/101', 'GET /bsc-guide/store/accessWhiteUrls/storeDetail'],
    ['/#/storeInfo/110', 'GET /appointment_platform/store/store/get_store_info'],
    ['/#/storeList', 'POST /appointment_platform/store/store/get_store_list_by_city_id'],
  ])
    test(`${address} can be loaded again after a failure`, async ({ backend, page }) => {
      const refuse = { now: true }
      backend.answer(call, async details => {
        if (refuse.now) throw new Refusal('暂时查不到')
        const { areas } = await import('../backend/areas')
        return areas[call](details)
      })
      await page.goto(address)
      await expect(page.getByText('门店没有加载出来')).toBeVisible()
      refuse.now = false
      await page.getByRole('button', { name: '重新加载' }).click()
      await expect(page.getByText(/湖畔店|静安店|最美证件照/).first()).toBeVisible()
    })
})

test("a store's tabs follow a tap, and the scrolling down to a last section that is short", async ({
  page,
}) => {
  await page.goto('/#/storeProd/blue/101')
  const tabs = page.getByRole('tab')
  const main = page.getByRole('main')
  const rest = () => main.evaluate(main => main.scrollHeight - main.clientHeight - main.scrollTop)
  // high enough for the second tab to scroll to the end
  await expect(tabs).toHaveCount(3)
  const lastTwo = await main.locator('section').evaluateAll(all => all[1].clientHeight + all[2].clientHeight)
  await page.setViewportSize({ width: 375, height: lastTwo + 100 })

  await tabs.nth(1).click()
  await expect.poll(rest).toBeLessThan(2)
  await expect(tabs.nth(1)).toHaveAttribute('aria-selected', 'true')
  await page.mouse.wheel(0, -5000)
  await expect(tabs.first()).toHaveAttribute('aria-selected', 'true')
  await page.mouse.wheel(0, 5000)
  await expect(tabs.last()).toHaveAttribute('aria-selected', 'true')
})

test('going back while a city is being chosen leaves no overlay, and the late reply closes no other page', async ({
  backend,
  context,
  page,
}) => {
  await inHangzhou(context)
  await page.goto('/#/')
  await page.getByRole('button', { name: '切换城市' }).click()
  const stores = backend.hold(
    'POST /appointment_platform/store/store/get_store_list_by_city_id',
    data => !JSON.stringify(data).includes(HANGZHOU.code),
  )
  await cityRow(page, '上海').click()
  await stores.arrived
  await expect(page.locator('.notice')).toBeVisible()

  await page.goBack()
  await expect(page.locator('.notice')).toHaveCount(0)
  await page.getByRole('button', { name: '切换城市' }).click()
  await expect(page).toHaveTitle('选择城市')
  const reply = page.waitForResponse(/get_store_list_by_city_id/)
  stores.release()
  await (await reply).finished()
  await onTop(page).getByPlaceholder('搜索您的城市').click()
  await expect(onTop(page).getByRole('button', { name: '取消' })).toBeVisible()
})

test('cities that failed to come are asked for again', async ({ page }) => {
  await page.route('**/get_cities*', route => route.abort())
  await page.goto('/#/city')
  const retry = page.getByRole('button', { name: '重新加载' })
  await expect(retry).toBeVisible()
  await page.unroute('**/get_cities*')
  await retry.click()
  await expect(cityRow(page, '上海')).toBeVisible()
})

test('without its prices or its stores a chosen city is not taken, and the former one stays whole', async ({
  backend,
  context,
  page,
}) => {
  await asCustomer(context)
  await page.goto('/#/storeList')
  await expect(onTop(page).getByText('湖畔店')).toBeVisible()
  await onTop(page).getByRole('button', { name: '切换城市' }).click()
  for (const call of [
    'POST /appointment_platform/product/product_discount/get_city_product_discount',
    'POST /appointment_platform/store/store/get_store_list_by_city_id',
  ]) {
    backend.failOnce(call)
    const failure = page.getByRole('status').filter({ hasText: /./ })
    await cityRow(page, '上海').click()
    await expect(failure).toBeVisible()
    await expect(failure).toHaveCount(0)
  }

  await page.goBack()
  await expect(onTop(page).getByText('所选城市：杭州').first()).toBeVisible()
  await expect(onTop(page).getByText('湖畔店')).toBeVisible()
  await page.goto('/#/prodDetail/gold/2003')
  await onTop(page).getByRole('button', { name: '立即预约' }).click()
  // 100 yuan less by a rule of 杭州
  await expect(page.getByRole('dialog')).toContainText('合计：¥799')
})

test('a phone that looks for its place keeps nobody waiting, and is followed when it has found it', async ({
  context,
  page,
}) => {
  await inHangzhou(context)
  await inShanghai(context)
  await page.addInitScript(() => {
    const place = window.$h5plus!.position()
    window.$h5plus!.position = () =>
      new Promise(resolve => Object.assign(window, { find: () => resolve(place) }))
  })
  await page.goto('/#/prodDetail/blue/1004')
  await expect(page.getByRole('button', { name: '立即预约' })).toBeVisible()
  await page.goto('/#/city')
  // a trial only checks that it can be tapped
  await cityRow(page, '苏州').click({ trial: true })
  await expect(page.getByText('无法获取定位')).toBeVisible()

  await page.evaluate('find()')
  await expect(page.getByText('无法获取定位')).toHaveCount(0)
  await page.goto('/#/')
  await expect(page.getByText('所选城市：上海')).toBeVisible()
})
