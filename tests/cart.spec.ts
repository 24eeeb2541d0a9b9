/*
 * Checks the cart dialog of a logged-in customer: choosing, pricing, booking, changing and
 * deleting entries. A hook opens the home page and the cart with six entries before each test, so
 * the tests begin inside the open dialog, and small helpers find entries, price and booking button
 * in it. Many tests hold, delay or fail replies of the test back end at a chosen moment, and then
 * check that the dialog shows neither outdated entries nor wrong prices.
 */
import type { Page } from '@playwright/test'
import { Refusal } from '../backend/reply'
import { asCustomer, expect, open, test } from './fixtures'

// Calls openCart, which is declared below; that works because the hook runs only after the whole
// module has been loaded.
test.beforeEach(async ({ context, page }) => {
  await asCustomer(context)
  await open(page, '/')
  await openCart(page, 6)
})

/**
 * The number is part of the button's name, so the tap also waits until the expected count is
 * shown.
 */
const openCart = (page: Page, count: number) => page.getByRole('button', { name: `购物车 ${count}` }).click()
const cartOf = (page: Page) => page.getByRole('dialog', { name: '购物车' })
const entryOf = (page: Page, name: string) => cartOf(page).getByRole('listitem').filter({ hasText: name })
const check = (page: Page, name: string) => entryOf(page, name).getByRole('checkbox').check()
const cost = (page: Page) => cartOf(page).getByRole('status')
const book = (page: Page) => cartOf(page).getByRole('button', { name: '去预约' })

test('only the checked entries of the current brand line are priced and booked', async ({
  page,
  backend,
}) => {
  await expect(book(page)).toBeDisabled()
  await check(page, '职业形象照')
  await check(page, '情侣日常')
  // two people at 20 yuan each
  await expect(cost(page)).toContainText('¥ 667.90')
  await expect(cost(page)).toContainText('已优惠:￥40.00')

  await cartOf(page).getByRole('tab', { name: '青禾映大师' }).click()
  // The two checked entries belong to the other brand line, so they add nothing to the price here.
  await expect(cost(page)).toContainText('¥ 0.00')
  await check(page, '大师形象照')
  await expect(cost(page)).toContainText('¥ 799.00')
  await book(page).click()
  await expect(page).toHaveURL(/reserveTime\?brand=gold/)
  const checks = backend.requests.filter(({ call }) => call === 'POST /bsc-guide/reservation/check')
  // One check with one entry: the two of the blue line stay out of it although they are still
  // checked.
  expect(checks.map(({ data }) => data.skus)).toEqual([[{ shopCartId: 5 }]])

  await page.goBack()
  // The names of the other lines begin with the same characters, so only an exact match finds this
  // tab.
  await cartOf(page).getByRole('tab', { name: '青禾映', exact: true }).click()
  await expect(cost(page)).toContainText('¥ 667.90')
  await book(page).click()
  // Two products lead to the page for several, where the single one above led to reserveTime.
  await expect(page).toHaveURL(/multiReserveTime\?brand=blue/)
})

test('a product can be added to the cart, where it is checked, or booked directly', async ({ page }) => {
  await cartOf(page).getByRole('button', { name: '关闭' }).click()
  await open(page, '/optionSheet?spuId=2001&brand=gold')
  const sheet = page.getByRole('dialog', { name: '请选择拍摄产品' })
  await sheet.getByRole('button', { name: '确定' }).click()
  await page.getByRole('button', { name: 'Put into the cart' }).click()
  await page.getByRole('button', { name: 'Book' }).click()
  await expect(page).toHaveURL(/reserveTime\?brand=gold/)

  // Changes only the hash, so the app is not loaded afresh and keeps what it knows about the cart.
  await page.evaluate(() => (location.hash = '#/'))
  await openCart(page, 7)
  // The cart opens at the line of the product just added, not at the first tab.
  await expect(cartOf(page).getByRole('tab', { name: '青禾映大师' })).toHaveAttribute('aria-selected', 'true')
  await expect(entryOf(page, '大师肖像').getByRole('checkbox')).toBeChecked()
  await expect(cost(page)).toContainText('¥ 1299.00')
})

test("a product of the children's line can be booked from the cart", async ({ page, backend }) => {
  await open(page, '/prodDetail/kids/4001')
  await page.getByRole('button', { name: '加入购物车' }).click()
  // Set only after the product page is open, so that the failure hits the count that follows the
  // adding.
  backend.failOnce(COUNT, { hangUp: true })
  await page
    .getByRole('dialog', { name: '请选择拍摄产品' })
    .getByRole('button', { name: /加入购物车|确定/ })
    .click()
  // the network fails once the product is in the cart, and recovers
  await expect(async () => {
    // The browser itself never went offline, so the event is sent by hand. It is repeated because
    // it may come before the failed request has ended.
    await page.evaluate(() => dispatchEvent(new Event('online')))
    await expect(page.getByRole('button', { name: '购物车 7' })).toBeVisible({ timeout: 500 })
  }).toPass()
  // the open cart on the home tab reloads
  await open(page, '/')
  await cartOf(page).getByRole('tab', { name: '青禾映儿童' }).click()
  await expect(page.getByText('加载中')).toHaveCount(0)
  await expect(entryOf(page, '周岁照').getByRole('checkbox')).toBeChecked()
  await book(page).click()
  await expect(page).toHaveURL(/reserveTime\?brand=kids/)
})

test('a changed entry needs a new choice, a discontinued one can only be deleted', async ({ page }) => {
  const changed = entryOf(page, '毕业照')
  const discontinued = entryOf(page, '闺蜜写真')
  await expect(changed).toContainText('产品或价格信息变动，请重新选择')
  await expect(changed.getByRole('checkbox')).toBeDisabled()
  await expect(discontinued).toContainText('当前产品已下架，请重新选择')
  await expect(discontinued.getByRole('button', { name: /黑白胶片/ })).toBeDisabled()

  await changed.getByRole('button', { name: /学士服/ }).click()
  const sheet = page.getByRole('dialog', { name: '请选择拍摄产品' })
  await sheet.getByRole('button', { name: /白衬衫/ }).click()
  await sheet.getByRole('button', { name: '确定' }).click()
  await expect(changed).toContainText('白衬衫')
  // The new choice also checks the entry, which could not be checked before.
  await expect(changed.getByRole('checkbox')).toBeChecked()
  await expect(cost(page)).toContainText('¥ 169.00')

  // Both clicks happen in one script, before a confirmation can cover the button. They must lead
  // to a single dialog, so none may be left after it is confirmed.
  await discontinued.getByRole('button', { name: '删除闺蜜写真' }).evaluate((button: HTMLElement) => {
    button.click()
    button.click()
  })
  await page.getByRole('button', { name: '确认' }).click()
  await expect(discontinued).toHaveCount(0)
  await expect(page.getByRole('dialog', { name: '提示' })).toHaveCount(0)

  // the whole row leads to the product
  await changed.getByText('¥ 169.00').click()
  await expect(page).toHaveURL(/prodDetail\/blue\/1005/)
})

test('clearing the cart deletes the entries of all brand lines, also when the back end is late', async ({
  page,
  backend,
}) => {
  // Replaces the timers of the page, so the long wait below passes without real time.
  await page.clock.install()
  const late = backend.postpone('DELETE /bsc-guide/shopCart/shopCart')
  await cartOf(page).getByRole('button', { name: '清空购物车' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  await late.arrived
  await page.clock.runFor(25_000)
  late.release()
  // After 25 seconds without a reply, the page says that it is confirming the result instead of
  // reporting a failure. The next five seconds let it find the cart empty.
  await expect(page.getByRole('status').filter({ hasText: '正在确认结果' })).toBeVisible()
  await page.clock.runFor(5000)
  await expect(cartOf(page)).toContainText('您还没有加购产品哦')
  // The dialog shows one brand line at a time, so the back end is asked whether the entries of all
  // lines are gone.
  expect(backend.chain.customers[0].cart).toEqual([])
})

test('a refusal is shown once, and the cart stays open', async ({ page, backend }) => {
  const refuse = (code: string) =>
    backend.answer('POST /bsc-guide/reservation/check', () => {
      throw new Refusal('这家店今天不开门', code)
    })
  await check(page, '情侣日常')
  refuse('S044RES009')
  await book(page).click()
  // The count matters: the request layer and the cart could each show the same message.
  await expect(page.getByText('这家店今天不开门')).toHaveCount(1)

  // the request layer shows no message for this code
  backend.failOnce('POST /bsc-guide/reservation/check', { message: '这个产品暂停预约', code: 'S033ORD001' })
  await book(page).click()
  await expect(page.getByText('这个产品暂停预约')).toHaveCount(1)

  refuse('S044RES004')
  await book(page).click()
  // For this code the page shows a text of its own in a dialog, not the message that came with the
  // refusal.
  await expect(page.getByRole('dialog', { name: '提示' })).toContainText('拍摄产品太多了')
  await page.getByRole('button', { name: '取消' }).click()
  await expect(entryOf(page, '情侣日常').getByRole('checkbox')).toBeChecked()
})

test('a late reply for the previous brand line is ignored', async ({ page, backend }) => {
  await expect(entryOf(page, '情侣日常')).toBeVisible()
  // Holds only the request for the gold line, so the reply for the family line can overtake it.
  const gold = backend.hold('POST /bsc-guide/shopCart/list', ({ brand }) => brand === 'gold')
  // two taps before the overlay appears
  await cartOf(page).getByRole('tab', { name: '青禾映大师' }).dispatchEvent('click')
  // A dispatched event reaches the tab even when the overlay covers it, where an ordinary click
  // would wait.
  await cartOf(page).getByRole('tab', { name: '青禾映家庭' }).dispatchEvent('click')
  await expect(entryOf(page, '三代同堂全家福')).toBeVisible()
  // Makes sure that the request for the gold line was really sent before its late reply is let
  // through.
  await gold.arrived
  gold.release()
  await expect(page.getByText('加载中')).toHaveCount(0)
  await expect(entryOf(page, '三代同堂全家福')).toBeVisible()
  await expect(entryOf(page, '大师形象照')).toHaveCount(0)
})

/**
 * These names are also used by a test further up, which runs only after they have been assigned.
 */
const COUNT = 'POST /bsc-guide/shopCart/count'
const LIST = 'POST /bsc-guide/shopCart/list'
const DISCOUNT = 'POST /bsc-guide/shopCart/discount'

test('after failed calls the cart shows no outdated entries or prices, and can still be booked', async ({
  page,
  backend,
}) => {
  const discount = backend.hold(DISCOUNT)
  await check(page, '情侣日常')
  await discount.arrived
  await expect(cost(page)).toContainText('计算中')
  // While the discount is unknown, no amount may be shown, not even the previous one.
  await expect(cost(page)).not.toContainText('¥')
  discount.release()
  await expect(cost(page)).toContainText('已优惠')

  await cartOf(page).getByRole('button', { name: '关闭' }).click()
  await expect(cartOf(page)).toHaveCount(0)
  // Set while the cart is closed, so that it hits the loading at the next opening.
  backend.failOnce(LIST)
  await openCart(page, 6)
  const retry = cartOf(page).getByRole('button', { name: '重新加载' })
  await expect(retry).toBeVisible()
  await expect(cartOf(page).getByRole('listitem')).toHaveCount(0)

  // Here the list succeeds while two later calls fail once each. The entries must appear all the
  // same, with a button to ask for the discount again.
  backend.failOnce('POST /bsc-guide/sku/accessWhiteUrls/list')
  backend.failOnce(DISCOUNT)
  await retry.click()
  await cartOf(page).getByRole('button', { name: '优惠未计入，重试' }).click()
  // Nothing has been checked anew, so the same discount shows that the choice survived the closing
  // and the failures.
  await expect(cost(page)).toContainText('已优惠:￥40.00')

  const booking = backend.hold('POST /bsc-guide/reservation/check')
  await book(page).click()
  await booking.arrived
  await expect(page.getByText('加载中')).toBeVisible()
  booking.release()
  await expect(page).toHaveURL(/reserveTime\?brand=blue/)
})

test('the cart opens again at the first tap, whatever lay over its button', async ({ page }) => {
  const remove = entryOf(page, '闺蜜写真').getByRole('button', { name: '删除' })
  // The trial scrolls the button into view and waits until it rests, which makes the positions
  // below reliable.
  await remove.click({ trial: true })
  const { y } = (await page.getByRole('button', { name: '购物车 6' }).boundingBox())!
  // Brings the delete button to the height of the cart button beneath the dialog. If it is at 300
  // and y is 500, the list scrolls by -200 and the button moves down to 500.
  await remove.evaluate(
    (button, y) => button.closest('.body')!.scrollBy(0, button.getBoundingClientRect().top - y),
    y,
  )
  // longer than the floating buttons wait after a scroll
  await page.waitForTimeout(1000)
  await cartOf(page).getByRole('button', { name: '关闭' }).click()
  await expect(cartOf(page)).toHaveCount(0)
  await openCart(page, 6)
  await expect(cartOf(page)).toBeVisible()
})

test('the cart is loaded once, and again at a tap on the current tab', async ({ page, backend }) => {
  await expect(entryOf(page, '情侣日常')).toBeVisible()
  expect(backend.requests.filter(({ call }) => call === LIST)).toHaveLength(1)
  // Emptied directly in the back end, so the page can learn of it only by loading the cart again.
  backend.chain.customers[0].cart = []
  await cartOf(page).getByRole('tab', { selected: true }).click()
  await expect(cartOf(page).getByRole('listitem')).toHaveCount(0)
})

test("an entry that cannot be changed shows a message instead of the previous entry's options", async ({
  page,
  backend,
}) => {
  const sheet = page.getByRole('dialog', { name: '请选择拍摄产品' })
  await entryOf(page, '毕业照')
    .getByRole('button', { name: /学士服/ })
    .click()
  // Opening and closing the sheet once gives it options of another entry, which must not reappear
  // when the next answer brings none.
  await sheet.getByRole('button', { name: '关闭' }).click()
  backend.answer('POST /bsc-guide/sku/getSkuSelectorDetail', () => ({ invalidCause: 'offline' }))
  await entryOf(page, '情侣日常').getByRole('button', { name: /2人/ }).click()
  await expect(sheet).toContainText('当前产品暂不可选')
  await expect(sheet.getByRole('button', { name: '确定' })).toBeDisabled()
})

test("after another customer has logged in, the previous customer's cart is closed", async ({
  page,
  backend,
}) => {
  backend.chain.sessions.set('his', 2)
  const entry = page.getByText('情侣日常')
  // A role locator ignores hidden dialogs by default; this selector counts them too, so a cart
  // that is merely hidden would be noticed.
  const sheets = page.locator('[role=dialog]')
  await entryOf(page, '毕业照')
    .getByRole('button', { name: /学士服/ })
    .click()
  await expect(sheets.filter({ has: entry })).toHaveCount(1)
  // The login happens through the hash, without a reload that would clear the open sheets anyway.
  await page.evaluate(() => (location.hash = '#/xStreamLogin?x_stream_id=his'))
  await expect(page).toHaveTitle('我的')
  await page.getByRole('button', { name: '首页', exact: true }).click()
  await expect(page).toHaveTitle('首页')
  await expect(sheets.filter({ hasText: /情侣日常|学士服/ })).toHaveCount(0)
})
