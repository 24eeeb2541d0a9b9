import type { Page } from '@playwright/test'
import { areas } from '../backend/areas'
import { expect, HANGZHOU, lookAway, open, remember, stopClock, test } from './fixtures'

const BRANDS = 'GET /bsc-guide/allProduct/getBrandList'
const CATEGORIES = 'GET /bsc-guide/allProduct/getCategoryList'

const tab = (page: Page, name: string) => page.getByRole('tab', { name, exact: true })
const categories = (page: Page) => page.getByRole('navigation', { name: '产品分类' })
const title = (page: Page, name: string) => page.getByRole('heading', { name, level: 2 })

test.beforeEach(({ context }) => remember(context, { storageCity: HANGZHOU }))

test('a customer finds a product by brand and category', async ({ backend, page }) => {
  await open(page, '/home/allProdList')
  await tab(page, '青禾映大师').click()
  // a tap on the current line is tracked as well
  await tab(page, '青禾映大师').click()
  await expect
    .poll(() => backend.events.filter(({ properties }) => properties.marks_title === '青禾映大师'))
    .toHaveLength(2)
  await categories(page).getByRole('button', { name: '大师形象' }).click()
  await expect(categories(page).locator('[aria-current=true]')).toHaveText('大师形象')

  await page.getByRole('button', { name: '大师形象 1' }).click()
  await expect(page).toHaveURL(/#\/prodDetail\/gold\/2003/)
  await expect(page.getByText('大师形象照').last()).toBeVisible()
  await expect
    .poll(() => backend.events.find(({ event }) => event === 'content_click')?.properties)
    .toMatchObject({ card_id: 2003, brand: '青禾映大师', level1_menu_name: '大师形象' })
})

test('a slow double tap that opens the tab does not also open a product', async ({ context, page }) => {
  await page.clock.install()
  await open(page, '/home/allProdList')
  await expect(page.getByRole('button', { name: '证件照 1' })).toBeVisible()
  await page.getByRole('button', { name: '首页' }).click()
  const { x, y, height } = (await page.getByRole('button', { name: '附近门店' }).boundingBox())!
  const place = { x: x + 100, y: y + height / 2 }
  const finger = await context.newCDPSession(page)
  await stopClock(page)
  await page.touchscreen.tap(place.x, place.y)
  await expect(page).toHaveTitle('全部产品')
  await page.clock.runFor(250)
  await finger.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [place] })
  await page.clock.runFor(150)
  await finger.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
  await page.clock.resume()
  await tab(page, '青禾映大师').click()
  await expect(page).toHaveTitle('全部产品')
})

test('a double tap chooses one category, not also the one that moves there', async ({ page }) => {
  await page.clock.install()
  await open(page, '/home/allProdList')
  const category = categories(page).getByRole('button', { name: '形象照' })
  // below it, the open category's entries disappear
  const { x, y } = (await category.boundingBox())!
  const tap = () => page.touchscreen.tap(x + 40, y + 40)
  await stopClock(page)
  await tap()
  await expect(category).toHaveAttribute('aria-current', 'true')
  await tap()
  await page.clock.runFor(500)
  await expect(category).toHaveAttribute('aria-current', 'true')
})

test('both columns show the same category after scrolling and after a tap', async ({ page }) => {
  await open(page, '/home/allProdList')
  const chosen = categories(page).locator('[aria-current=true]')
  await expect(chosen).toContainText('证件照')

  await title(page, '证件照').hover()
  await page.mouse.wheel(0, 700)
  await expect(chosen).toContainText('形象照')
  await page.mouse.wheel(0, 9000)
  await expect(chosen).toHaveText([/写真/, '只有自己'])

  await categories(page).getByRole('button', { name: '证件照' }).click()
  await expect(page.getByRole('button', { name: '证件照 1' })).toBeInViewport()
  await expect(chosen).toContainText('证件照')
})

test('after a long time in another app, the customer finds new cards at the same place', async ({
  backend,
  page,
}) => {
  await page.clock.install()
  await open(page, '/home/allProdList')
  await categories(page).getByRole('button', { name: '形象照' }).click()
  const chosen = categories(page).locator('[aria-current=true]')
  await expect(chosen).toContainText('形象照')

  backend.answer(CATEGORIES, call => {
    const list = areas[CATEGORIES](call) as { name: string }[]
    return list.map(category => ({ ...category, name: `新${category.name}` }))
  })
  await lookAway(page, 11 * 60_000)
  await expect(chosen).toContainText('新形象照')
  await expect(title(page, '新形象照')).toBeInViewport()
})

test('the tab opens once at the brand line that another page has requested', async ({ page }) => {
  await open(page, '/')
  await tab(page, '青禾映家庭 家庭记忆').click()
  await page.getByRole('button', { name: '探索更多' }).nth(2).click()
  await expect(tab(page, '青禾映家庭')).toHaveAttribute('aria-selected', 'true')
  await expect(title(page, '全家福')).toBeVisible()

  await tab(page, '青禾映').click()
  await page.getByRole('button', { name: '首页' }).click()
  await page.getByRole('button', { name: '全部产品' }).click()
  await expect(tab(page, '青禾映')).toHaveAttribute('aria-selected', 'true')
})

test('after a change of city, the brand lines change and the default search word stays', async ({ page }) => {
  await open(page, '/home/allProdList')
  await expect(tab(page, '青禾映大师')).toBeVisible()
  await page.getByRole('button', { name: '切换城市' }).click()
  await page.getByRole('button', { name: '重庆', exact: true }).click()
  await expect(tab(page, '青禾映大师')).toHaveCount(0)
  await expect(page.getByPlaceholder('最美证件照')).toBeVisible()
})

test('a late reply for the previous brand line is ignored', async ({ backend, page }) => {
  backend.answer(CATEGORIES, ({ data }) => [{ categoryId: 1, name: `产品线${data.brandId}`, cards: [] }])
  const gold = backend.hold(CATEGORIES, ({ brandId }) => brandId === '2')
  await open(page, '/home/allProdList')
  await expect(title(page, '产品线1')).toBeVisible()
  await tab(page, '青禾映大师').click()
  await tab(page, '青禾映家庭').click()
  await expect(title(page, '产品线3')).toBeVisible()

  const late = page.waitForResponse(reply => reply.url().includes('brandId=2'))
  gold.release()
  await (await late).finished()
  await expect(title(page, '产品线3')).toBeVisible()
  await expect(tab(page, '青禾映家庭')).toHaveAttribute('aria-selected', 'true')
})

for (const call of [BRANDS, CATEGORIES])
  test(`the page offers a retry after a failure of ${call}`, async ({ backend, page }) => {
    backend.failOnce(call)
    await open(page, '/home/allProdList')
    await expect(page.getByText('网络开小差了')).toBeVisible()
    await page.getByRole('button', { name: '重新加载' }).click()
    await expect(page.getByText('网络开小差了')).toHaveCount(0)
    await expect(tab(page, '青禾映')).toBeVisible()
  })

test('pulling beyond the end of the list opens the next brand line', async ({ page }) => {
  await open(page, '/home/allProdList')
  const end = page.getByText('上滑查看【青禾映大师】产品')
  await end.scrollIntoViewIfNeeded()
  const session = await page.context().newCDPSession(page)
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...heights: number[]) =>
    session.send('Input.dispatchTouchEvent', { type, touchPoints: heights.map(y => ({ x: 250, y })) })
  await touch('touchStart', 600)
  await touch('touchMove', 200)
  await touch('touchEnd')
  await expect(title(page, '大师肖像')).toBeVisible()

  // the collapsed brand lines can still be tapped
  await tab(page, '青禾映').click()
  await expect(title(page, '证件照')).toBeVisible()
})
