import { asCustomer, expect, open, test } from './fixtures'

test.beforeEach(({ context }) => asCustomer(context))

test('a covered page keeps its layer, input and scroll position', async ({ page }) => {
  await open(page, '/desk')
  const desk = page.locator('section:not([inert])')
  await desk.getByLabel('Words').fill('half a sentence')
  await desk.getByText('Line 80').scrollIntoViewIfNeeded()
  const scroll = () => desk.locator('main').evaluate(main => main.scrollTop)
  const before = await scroll()
  expect(before).toBeGreaterThan(500)
  await desk.getByRole('button', { name: 'Open the layer' }).dispatchEvent('click')
  await desk.getByRole('dialog').getByRole('button', { name: 'On from here' }).click()

  await expect(desk.getByText('shown 1 · hidden 0 · from Desk')).toBeAttached()
  await expect(desk.getByRole('dialog')).toHaveCount(0)

  await page.goBack()
  await expect(desk.getByRole('dialog')).toBeVisible()
  await expect(desk.getByText('shown 2 · hidden 1')).toBeAttached()
  await page.keyboard.press('Escape')
  await expect(desk.getByRole('dialog')).toHaveCount(0)
  await expect(desk.getByLabel('Words')).toHaveValue('half a sentence')
  expect(await scroll()).toBe(before)
})

test('each page keeps its parameters, even after a reload', async ({ page }) => {
  await open(page, '/desk?step=1&isGold=false&name=a%26b')
  const desk = page.locator('section:not([inert])')
  await expect(desk.getByTestId('params')).toHaveText('{"step":"1","isGold":false,"name":"a&b"}')
  // a link to the current page opens no second one
  await page.evaluate(() => location.assign(location.href))
  await desk.getByRole('button', { name: 'Next page' }).click()
  await expect(desk.getByTestId('params')).toHaveText('{"step":"2"}')
  await expect(page.locator('section.page')).toHaveCount(2)
  await page.reload()
  await expect(desk.getByTestId('params')).toHaveText('{"step":"2"}')
  await page.goBack()
  await expect(desk.getByTestId('params')).toContainText('"step":"1"')
})

test('opening a tab closes all other pages, but not the tabs', async ({ backend, page }) => {
  await open(page, '/')
  await page.getByRole('button', { name: '我的' }).click()
  await expect(page).toHaveTitle('我的')
  await page.evaluate(() => (location.hash = '#/desk'))
  await expect(page).toHaveTitle('Desk')
  await page.evaluate(() => (location.hash = '#/home/orderList'))
  await expect(page).toHaveTitle('订单')
  await expect(page.locator('section.page')).toHaveCount(3)
  await page.getByRole('button', { name: '首页' }).click()
  await expect(page).toHaveTitle('首页')

  const views = () => backend.events.filter(({ event }) => event === '$pageview')
  await expect
    .poll(() => views().map(({ properties }) => properties.$title))
    .toEqual(['首页', '我的', 'Desk', '我的订单', '首页'])
})
