import { customerOf } from '../backend/reply'
import { asCustomer, expect, lookAway, test } from './fixtures'

const CHECK = 'POST /bsc-guide/reservation/check'
const DETAIL = 'POST /bsc-guide/spu/getBaseDetail'
const ADD = 'POST /bsc-guide/shopCart/shopCart'
const PRODUCT = '/#/prodDetail/blue/1004/1004'

test.beforeEach(({ context }) => asCustomer(context))

test('a customer opens a product, chooses options and adds it to the cart', async ({ page, backend }) => {
  backend.chain.customers[0].cart = []
  await page.goto('/')
  await page.getByRole('button', { name: '查看产品' }).first().click()
  await expect(page.getByRole('heading', { name: '职业形象照', level: 1 })).toBeVisible()
  await expect(page.getByText('￥259起')).toBeVisible()

  await page.getByRole('button', { name: '加入购物车' }).click()
  const sheet = page.getByRole('dialog', { name: '请选择拍摄产品' })
  await sheet.getByRole('button', { name: /^自然光/ }).click()
  backend.failOnce(ADD)
  await sheet.getByRole('button', { name: '确定' }).click()
  await expect(page.getByText('服务繁忙')).toBeVisible()
  backend.loseReply(ADD)
  await sheet.getByRole('button', { name: '确定' }).click()

  await expect(page.getByText('加购成功')).toBeVisible()
  await expect(sheet).toHaveCount(0)
  await expect(page.getByRole('button', { name: '经典灰、自然光' })).toBeVisible()
  await page.getByRole('button', { name: '购物车 2' }).click()
  await expect(page.getByRole('dialog', { name: '购物车' }).getByText('职业形象照').first()).toBeVisible()
})

test('a change of city resets the chosen options', async ({ page }) => {
  await page.goto(PRODUCT)
  await page.getByRole('button', { name: '加入购物车' }).click()
  const sheet = page.getByRole('dialog', { name: '请选择拍摄产品' })
  await sheet.getByRole('button', { name: /^自然光/ }).click()
  await sheet.getByRole('button', { name: '确定' }).click()
  await expect(page.getByRole('button', { name: '经典灰、自然光' })).toBeVisible()

  await page.evaluate(() => (location.hash = '/city'))
  await page.getByRole('button', { name: '上海', exact: true }).first().click()
  await expect(page.getByRole('button', { name: '经典灰', exact: true })).toBeVisible()
})

test('options stay chosen when the product is loaded again meanwhile', async ({ page, backend }) => {
  await page.clock.install()
  await page.goto(PRODUCT)
  await expect(page.getByText('￥259起')).toBeVisible()
  const late = backend.hold(DETAIL)
  await lookAway(page, 11 * 60_000)
  await page.getByRole('button', { name: '加入购物车' }).click()
  const sheet = page.getByRole('dialog', { name: '请选择拍摄产品' })
  await sheet.getByRole('button', { name: /^自然光/ }).click()
  await expect(sheet.locator('strong')).toHaveText('¥558')

  const reply = page.waitForResponse(reply => reply.url().includes('getBaseDetail'))
  late.release()
  await (await reply).finished()
  await page.waitForTimeout(200)
  await expect(sheet.locator('strong')).toHaveText('¥558')
})

test('a booking opens the page of times, and going back shows the options again', async ({
  page,
  backend,
}) => {
  // sent while the customer looks at the options; 确定 asks again
  backend.failOnce(CHECK)
  await page.goto(PRODUCT)
  await page.getByRole('button', { name: '立即预约' }).click()
  const sheet = page.getByRole('dialog', { name: '请选择拍摄产品' })
  await sheet.getByRole('button', { name: '确定' }).click()
  await expect(page).toHaveURL(/#\/reserveTime\?brand=blue/)
  // before the next page opens, so that it triggers the touch points of this one
  const steps = () =>
    backend.events.flatMap(({ event, properties }) =>
      event === 'reservationClick' || properties.$url_path === '#/reserveTime' ? event : [],
    )
  await expect.poll(steps).toEqual(['reservationClick', '$pageview'])
  await page.goBack()
  await expect(sheet).toBeVisible()
})

test('who comes back after a long time sees the latest price, but does not count as another visit', async ({
  page,
  backend,
}) => {
  await page.clock.install()
  await page.goto(PRODUCT)
  await expect(page.getByText('￥259起')).toBeVisible()
  const again = page.waitForResponse(reply => reply.url().includes('getSkuSelectorDetail'))
  await lookAway(page, 11 * 60_000)
  await (await again).finished()
  await page.getByRole('button', { name: '加入购物车' }).click()
  const names = () => backend.events.map(({ event }) => event)
  await expect.poll(names).toContain('addToCartClick')
  expect(names().filter(name => name === 'productDetailPageView')).toHaveLength(1)
})

test('stuck checks of earlier options delay neither the booking nor each other', async ({
  page,
  backend,
}) => {
  const stuck = backend.hold(CHECK)
  await page.goto(PRODUCT)
  await page.getByRole('button', { name: '立即预约' }).click()
  const sheet = page.getByRole('dialog', { name: '请选择拍摄产品' })
  await stuck.arrived
  for (let taps = 0; taps < 7; taps++) await sheet.getByRole('button', { name: /^自然光/ }).click()
  await sheet.getByRole('button', { name: '确定' }).click()
  await expect(page).toHaveURL(/#\/multiReserveTime/)
  expect(backend.requests.filter(({ call }) => call === CHECK)).toHaveLength(2)
  stuck.release()
})

test('after the login has ended, the options can still be changed, and 确定 asks for a new one', async ({
  page,
  backend,
}) => {
  backend.answer(CHECK, call => !!customerOf(call))
  await page.goto(PRODUCT)
  await page.getByRole('button', { name: '立即预约' }).click()
  const sheet = page.getByRole('dialog', { name: '请选择拍摄产品' })
  await expect(sheet.getByRole('button', { name: '确定' })).toBeEnabled()
  await page.evaluate(() => localStorage.removeItem('login_token'))
  backend.chain.sessions.clear()

  const refusal = page.waitForResponse(/reservation\/check/)
  await sheet.getByRole('button', { name: /^自然光/ }).click()
  await (await refusal).finished()
  await sheet.getByRole('button', { name: /^半身/ }).click()
  await expect(page).toHaveTitle('产品详情')
  await sheet.getByRole('button', { name: '确定' }).click()
  await expect(page).toHaveTitle('登录注册')
})

test('a product not sold in the city can be opened for another city', async ({ page, backend }) => {
  const { chain } = backend
  chain.stores = chain.stores.filter(store => store.storeType !== 'blue' || store.storeCityId !== 330100000)
  await page.goto(PRODUCT)
  await expect(page.getByText('当前选择的城市未上线此产品。')).toBeVisible()

  await page.getByRole('button', { name: '查看可拍摄城市' }).click()
  await expect(page.getByText('可拍摄城市', { exact: true })).toBeVisible()
  await expect(page.getByRole('button', { name: '杭州', exact: true })).toHaveCount(0)
  await page.getByRole('button', { name: '重庆', exact: true }).click()
  await expect(page.getByRole('heading', { name: '职业形象照', level: 1 })).toBeVisible()
  await expect(page.getByText('当前选择的城市未上线此产品。')).toHaveCount(0)
})

test('the page offers a retry after a failure', async ({ page, backend }) => {
  backend.failOnce(DETAIL)
  await page.goto(PRODUCT)
  await expect(page.getByText('加载失败')).toBeVisible()
  await page.getByRole('button', { name: '重新加载' }).click()
  await expect(page.getByRole('heading', { name: '职业形象照', level: 1 })).toBeVisible()
})

test('a choice for a package returns to the package, and a double tap goes back once', async ({ page }) => {
  await page.goto('/')
  await expect(page).toHaveTitle('首页')
  await page.goto('/#/packageSelect/blue/701/7011')
  const product = page.getByRole('region', { name: '形象照' }).getByRole('button', { name: '职业形象照' })
  await product.click()
  await page.getByRole('button', { name: '选择产品' }).click()

  // on a slow phone, the second tap comes before the browser has gone back
  const confirm = page.getByRole('dialog').getByRole('button', { name: '确定' })
  await expect(confirm).toBeEnabled()
  await confirm.evaluate(async (button: HTMLElement) => {
    let steps = 0
    history.go = (delta = 0) => void (steps += delta)
    button.click()
    await new Promise(resolve => setTimeout(resolve))
    button.click()
    History.prototype.go.call(history, steps)
  })
  await expect(page).toHaveTitle('套餐选择')
  await expect(product).toContainText('已选择')
})

test("customers' photos are listed on a slow connection, without broken ones, and open on a separate page", async ({
  backend,
  page,
}) => {
  const posts = ['broken', 'broken', 'broken', 'broken', 'broken', 'slow'].map((photo, shareOrderId) => ({
    shareOrderId,
    comment: `Photo ${shareOrderId}`,
    photos: [`${backend.url}/${photo}.jpg`],
  }))
  backend.answer('GET /appointment_platform/order/share_order/list', ({ data }) => ({
    total: posts.length,
    data: posts.slice(5 * Number(data.page) - 5, 5 * Number(data.page)),
  }))
  await page.route(/broken/, route => route.abort())
  await page.route(/slow/, () => {})
  await page.goto(PRODUCT)
  await page.getByRole('tab', { name: '客片秀' }).click()
  await expect(page.getByRole('tab', { name: '客片秀' })).toHaveAttribute('aria-selected', 'true')
  const post = page.getByRole('region', { name: '客片秀' }).getByRole('button')
  await expect(post).toHaveAccessibleName('Photo 5')
  await post.click()
  await expect(page.getByRole('article').getByText('Photo 5')).toBeVisible()
})

test('the sheet ignores taps while it opens', async ({ page }) => {
  await page.goto(PRODUCT)
  await page.addStyleTag({ content: '.popup-enter-active { transition-duration: 60s !important }' })
  await page.getByRole('button', { name: '立即预约' }).click()
  const sheet = page.getByRole('dialog', { name: '请选择拍摄产品' })
  const confirm = sheet.getByRole('button', { name: '确定' })
  await expect(confirm).toBeInViewport({ ratio: 1 })
  await confirm.click({ force: true })
  await expect(page.locator('.popup-enter-active')).toHaveCount(1)
  await expect(confirm).toHaveCSS('pointer-events', 'none')
})

test('a tapped section stays in place while the pictures above it load', async ({ page }) => {
  let release!: () => void
  const released = new Promise<void>(resolve => (release = resolve))
  await page.route('**/pictures/**', route => released.then(() => route.continue()))
  await page.goto(PRODUCT, { waitUntil: 'commit' })
  await page.getByRole('tab', { name: '服务说明' }).click()
  const section = page.getByRole('region', { name: '服务说明' })
  const top = async () => Math.round((await section.boundingBox())!.y)
  const before = await top()
  release()
  await expect(page.locator('.picture.waiting')).toHaveCount(0)
  await expect.poll(async () => Math.abs((await top()) - before)).toBeLessThan(2)
})
