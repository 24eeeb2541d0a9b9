import type { BrowserContext, Page } from '@playwright/test'
import { Refusal } from '../backend/reply'
import { shown } from './accountSteps'
import { asCustomer, expect, HANGZHOU, remember, test } from './fixtures'

const cityRow = (page: Page, name: string) =>
  shown(page)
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
  test('a link to the store picker asks for a city first and then lists its stores', async ({ page }) => {
    await page.goto('/#/checkStore')
    await page.getByRole('button', { name: '切换城市' }).click()
    await cityRow(page, '上海').click()
    await expect(shown(page).getByRole('article').filter({ hasText: '静安店' })).toBeVisible()
    await page.getByRole('button', { name: '确认' }).click()
    await expect(page).toHaveTitle('首页')

    await page.getByRole('button', { name: '切换城市' }).click()
    await cityRow(page, '苏州').click()
    await expect(page).toHaveTitle('首页')
    await page.evaluate(() => (location.hash = '#/checkStore'))
    await expect(shown(page).getByRole('article').filter({ hasText: '观前店' })).toBeVisible()
  })

  test('a product link asks for a city first and keeps its parameters', async ({ backend, page }) => {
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

    // the customer has come from the link, not from the city page
    await expect
      .poll(() => backend.events.find(({ event }) => event === 'productDetailPageView')?.properties)
      .toMatchObject({
        former_page_souce: '产品详情',
        spu_id: '1004',
        store_id: '101',
        store_city: 330100000,
      })
  })

  test('each tab opens its own product, also after a reload', async ({ context, page }) => {
    await page.goto('/#/prodDetail/blue/1004')
    await expect(page).toHaveTitle('选择城市')
    const otherTab = await context.newPage()
    await otherTab.goto('/#/prodDetail/blue/1001')
    await expect(otherTab).toHaveTitle('选择城市')
    for (const [tab, product] of [
      [page, /1004/],
      [otherTab, /1001/],
    ] as const) {
      await tab.reload()
      await cityRow(tab, '杭州').click()
      await expect(tab).toHaveURL(product)
    }
  })

  for (const [isSearching, title] of [
    [false, '产品详情'],
    [true, '选择城市'],
  ] as const)
    test(`after the phone is located, a product link shows the page ${title}`, async ({
      backend,
      context,
      page,
    }) => {
      await inShanghai(context)
      const place = backend.hold('GET /bsc-support/location/detail')
      await page.goto('/#/prodDetail/blue/1004')
      await expect(page).toHaveTitle('选择城市')
      await place.arrived
      if (isSearching) await page.getByPlaceholder('搜索您的城市').click()
      place.release()
      await expect(page.getByText('正在定位')).toHaveCount(0)
      await expect(page).toHaveTitle(title)
    })

  test('the stores of the chosen city show their distance, also when the phone is located meanwhile', async ({
    backend,
    context,
    page,
  }) => {
    await inShanghai(context)
    const place = backend.hold('GET /bsc-support/location/detail')
    const prices = backend.hold(
      'POST /appointment_platform/product/product_discount/get_city_product_discount',
    )
    const stores = page.waitForResponse(/get_store_list_by_city_id/)
    await page.goto('/#/storeList')
    await cityRow(page, '杭州').click()
    await (await stores).finished()
    place.release()
    await expect(page.getByText('正在定位')).toHaveCount(0)
    prices.release()
    await expect(shown(page).getByRole('article').first()).toContainText('距您>50KM')
  })

  test('a phone that is located before the city page has loaded needs no tap either', async ({
    context,
    page,
  }) => {
    await inShanghai(context)
    await page.route('**/assets/CityPage-*.js', async route => {
      await page.waitForFunction(() => localStorage.getItem('storageCity'))
      await route.continue()
    })
    await page.goto('/#/prodDetail/blue/1004')
    await expect(page).toHaveTitle('选择城市')
    await expect(page).toHaveTitle('产品详情')
  })

  test('the customer chooses the located city', async ({ context, page }) => {
    await inShanghai(context)
    await page.goto('/#/city')
    await shown(page).getByRole('button', { name: '上海' }).first().click()
    await expect(page).toHaveTitle('首页')
    await page.goto('/#/storeList')
    await expect(shown(page).getByText('切换城市')).toBeVisible()
    await expect(shown(page).locator('header')).toContainText('所选城市：上海')
  })
})

test('cities can be found by letter and by a part of the name', async ({ context, page }) => {
  await inHangzhou(context)
  await page.goto('/#/city')
  await page.getByRole('navigation').getByRole('button', { name: 'X' }).click()
  await expect(cityRow(page, '西安')).toBeInViewport()
  await expect(cityRow(page, '厦门')).toBeInViewport()

  const search = page.getByPlaceholder('搜索您的城市')
  await search.fill('Zhou ')
  const found = page.getByRole('region', { name: '搜索结果' }).getByRole('button')
  await expect(found.filter({ hasText: '广州' })).toBeVisible()
  await expect(found.filter({ hasNotText: '州' })).toHaveCount(0)
  // the first one as an iPhone leaves pinyin for which no word was chosen
  for (const words of ['xi\u2006an', 'xi’an', '西安市 ']) {
    await search.fill(words)
    await expect(found).toHaveText(/西安/)
  }
  await search.fill('火星')
  await expect(page.getByText('你搜索的城市小青禾还没有到达')).toBeVisible()
  await page.goBack()
  await expect(cityRow(page, '西安')).toBeInViewport()
})

test('for a product, only the cities that sell it can be chosen', async ({ context, page }) => {
  await remember(context, {
    storageCity: HANGZHOU,
    familySelectCity: { haveProdCity: [310100000] },
  })
  await page.goto('/#/city?filterCity=true')
  await expect(cityRow(page, '上海')).toBeVisible()
  await expect(shown(page).locator('section').getByRole('button')).toHaveCount(1)
  await page.getByPlaceholder('搜索您的城市').fill('杭')
  await expect(page.getByRole('button', { name: '杭州 该城市暂未上线此产品' })).toBeDisabled()

  // the reload clears the list of cities, so the page only offers the home tab
  await page.reload()
  await page.getByRole('button', { name: '回首页看其他产品' }).click()
  await expect(page).toHaveTitle('首页')
})

test('locating again chooses the city, except on the old page', async ({ backend, context, page }) => {
  await page.clock.install()
  await inHangzhou(context)
  await inShanghai(context)
  await page.goto('/#/storeList')
  await expect(page).toHaveTitle('门店选择')
  await page.goto('/#/city')
  // the app's start has located the phone
  await expect(shown(page).getByRole('button', { name: '上海' })).toHaveCount(3)
  await page.evaluate(() => {
    const place = window.$h5plus!.position()
    window.$h5plus!.position = () =>
      new Promise(resolve => Object.assign(window, { find: () => resolve(place) }))
  })
  const again = shown(page).getByRole('button', { name: '刷新定位' })
  await again.click()
  // who looks for another city meanwhile keeps the page
  await page.getByRole('navigation').getByRole('button', { name: 'X' }).click()
  await page.evaluate('find()')
  await expect(shown(page).getByRole('button', { name: '上海' })).toHaveCount(3)
  await again.click()
  await expect(shown(page).getByRole('button', { name: '正在定位' })).toBeVisible()
  // a phone's first position takes a while
  await page.clock.fastForward(8000)
  await page.evaluate('find()')
  await expect(page).toHaveTitle('门店选择')

  await page.goto('/#/pagesB/city/index')
  await page.evaluate(() => (window.$h5plus!.position = async () => ({ longitude: 120.13, latitude: 30.25 })))
  await shown(page).getByRole('button', { name: '刷新定位' }).click()
  await expect(shown(page).getByRole('button', { name: '杭州' })).toHaveCount(3)
  await page.goBack()
  await expect(shown(page).getByRole('article').first()).toContainText('距您>50KM')
  await page.goForward()
  await cityRow(page, '苏州').click()
  await expect(page).toHaveTitle('门店选择')
  const choices = () => backend.events.filter(({ event }) => event === 'city_click')
  await expect.poll(() => choices().map(({ properties }) => properties.city)).toEqual(['上海', '苏州'])
})

test('for a brand without a store in the city, the page shows the nearest one', async ({ context, page }) => {
  await inShanghai(context)
  await page.goto('/#/city?brand=kids&tag=noStore')
  await expect(page.getByText('离你最近的青禾映儿童门店城市')).toBeVisible()
  await expect(page.getByRole('button', { name: /杭州.*距离1\d\d\.\d\dKM/ })).toBeVisible()
  await page.goto('/#/city?brand=dorve&tag=noStore')
  await expect(page.getByText('有西湖澜序门店城市')).toBeVisible()
})

test.describe('in 杭州', () => {
  test.beforeEach(({ context }) => inHangzhou(context))

  test('a customer finds a store, calls it and opens the map', async ({ page }) => {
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
    await expect(shown(page).getByText('上城区南山路 146 号')).toBeVisible()
    await page.getByRole('button', { name: '打开地图' }).click()
    await expect(page).toHaveTitle('地图')
    expect(page.url()).toContain('latitude=30.2432&longitude=120.1573')
  })

  test('the store list has a tab for each brand line, and does not move when they arrive', async ({
    backend,
    page,
  }) => {
    const lines = backend.hold('GET /appointment_platform/store/store/get_store_types')
    await page.goto('/#/storeList')
    const first = page.getByRole('article').first()
    await expect(first).toBeVisible()
    const place = await first.boundingBox()
    lines.release()
    await expect(page.getByRole('tab')).not.toHaveCount(0)
    expect(await first.boundingBox()).toEqual(place)

    for (const [tab, stores] of [
      ['青禾映家庭', /西溪家庭店/],
      ['青禾映儿童', /滨江儿童店/],
      ['西湖澜序', /澜序龙坞店/],
    ] as const) {
      await page.getByRole('tab', { name: tab }).click()
      await expect(page.getByRole('article')).toHaveText(stores)
    }
  })

  test('after a change of city, the first tab shows the new stores', async ({ page }) => {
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

  test('choosing a city only for the booking does not change the city of the app', async ({ page }) => {
    await page.goto('/#/storeList')
    await expect(shown(page).getByText('所选城市：杭州').first()).toBeVisible()
    await page.goto('/#/city?changeCurrent=false&changeReserve=true')
    await cityRow(page, '苏州').click()
    await expect(page).toHaveTitle('门店选择')
    await expect(shown(page).getByText('所选城市：杭州').first()).toBeVisible()
  })

  test("a product on a store's page opens for that store", async ({ backend, page }) => {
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

  test('links of the family line contain store and city', async ({ page }) => {
    await page.goto('/#/storeProd/family/107')
    await page.getByText('一家三口').click()
    await expect(page).toHaveTitle('小程序')
    const link = new URLSearchParams(page.url().split('wxUrlScheme?')[1])
    expect(link.get('query')).toBe('spuId=3002&storeId=1107&cityId=330100000')
  })

  for (const [address, call] of [
    ['/#/storeProd/blue/101', 'GET /bsc-guide/store/accessWhiteUrls/storeDetail'],
    ['/#/storeInfo/110', 'GET /appointment_platform/store/store/get_store_info'],
    ['/#/storeList', 'POST /appointment_platform/store/store/get_store_list_by_city_id'],
  ])
    test(`${address} offers a retry after a failure`, async ({ backend, page }) => {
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

test("a store's tabs follow taps and scrolling, also to a short last section", async ({ page }) => {
  await page.goto('/#/storeProd/blue/101')
  const tabs = page.getByRole('tab')
  const main = page.getByRole('main')
  const rest = () => main.evaluate(main => main.scrollHeight - main.clientHeight - main.scrollTop)
  // a window in which the second tab scrolls to the end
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

test('going back during a change of city removes the overlay, and the late reply does not close the next page', async ({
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
  await shown(page).getByPlaceholder('搜索您的城市').click()
  await expect(shown(page).getByRole('button', { name: '取消' })).toBeVisible()
})

test('the list of cities offers a retry after a failure', async ({ page }) => {
  await page.route('**/get_cities*', route => route.abort())
  await page.goto('/#/city')
  const retry = page.getByRole('button', { name: '重新加载' })
  await expect(retry).toBeVisible()
  await page.unroute('**/get_cities*')
  await retry.click()
  await expect(cityRow(page, '上海')).toBeVisible()
})

test('if prices or stores of the chosen city fail to load, the previous city stays complete', async ({
  backend,
  context,
  page,
}) => {
  await asCustomer(context)
  await page.goto('/#/storeList')
  await expect(shown(page).getByText('湖畔店')).toBeVisible()
  await shown(page).getByRole('button', { name: '切换城市' }).click()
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
  await expect(shown(page).getByText('所选城市：杭州').first()).toBeVisible()
  await expect(shown(page).getByText('湖畔店')).toBeVisible()
  await page.goto('/#/prodDetail/gold/2003')
  await shown(page).getByRole('button', { name: '立即预约' }).click()
  // includes a discount of 100 yuan for 杭州
  await expect(page.getByRole('dialog')).toContainText('合计：¥799')
})

test('the app does not wait for a slow position, and changes the city when it arrives', async ({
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
  // `trial` checks that it can be tapped, without tapping
  await cityRow(page, '苏州').click({ trial: true })
  await expect(page.getByText('无法获取定位')).toBeVisible()

  await page.evaluate('find()')
  await expect(page.getByText('无法获取定位')).toHaveCount(0)
  await page.goto('/#/')
  await expect(page.getByText('所选城市：上海')).toBeVisible()
})

test('stores show their distance, also when the phone is located after they were loaded', async ({
  backend,
  context,
  page,
}) => {
  const order = backend.chain.orders.find(({ hasWorkdayPrice }) => hasWorkdayPrice)!
  const firstStore = shown(page).getByRole('article').first()
  await asCustomer(context)
  await inShanghai(context)
  const place = backend.hold('GET /bsc-support/location/detail')
  await page.goto(`/#/reserveTime?orderNo=${order.orderNo}`)
  await expect(firstStore).toBeVisible()
  await page.evaluate(() => (location.hash = '#/storeList'))
  await expect(firstStore).toContainText('联系门店')
  place.release()
  await expect(firstStore).toContainText('距您>50KM')
  await page.goBack()
  await shown(page).getByRole('button', { name: '离我最近' }).click()
  await expect(firstStore).toContainText(/距离1\d\d/)

  // the rest of the list is still complete when the phone is located elsewhere
  const stores = shown(page).getByRole('article')
  await expect(stores).toHaveCount(10)
  await page.evaluate(() => (location.hash = '#/pagesB/city/index'))
  await page.evaluate(() => (window.$h5plus!.position = async () => ({ longitude: 120.13, latitude: 30.25 })))
  await shown(page).getByRole('button', { name: '刷新定位' }).click()
  await expect(shown(page).getByRole('button', { name: '杭州' })).toHaveCount(3)
  await page.goBack()
  await stores.last().scrollIntoViewIfNeeded()
  await expect(stores).toHaveCount(12)
})
