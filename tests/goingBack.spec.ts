import type { Route } from '@playwright/test'
import { follow, shown } from './accountSteps'
import {
  asCustomer,
  endDoublePress,
  expect,
  HANGZHOU,
  open,
  openRestored,
  remember,
  stopClock,
  test,
} from './fixtures'

declare const walk: { toLobby(): Promise<unknown>; back(steps: number): void }

test('the customer can go back after a redirect and from the old theme site', async ({ page }) => {
  await open(page, '/desk')
  for (const [link, title] of [
    ['#/privateDesk', '登录注册'],
    ['#/prodDetail/blue/1004/1004', '选择城市'],
    ['#/themeFairy', '往期主题'],
  ]) {
    await follow(page, link)
    await expect(page).toHaveTitle(title)
    await page.goBack()
    await expect(page).toHaveTitle('Desk')
  }
})

test('a link to another site leaves from the page where it was followed', async ({ page }) => {
  await open(page, '/desk')
  const leftFrom = page.evaluate(
    () =>
      new Promise(resolve =>
        navigation.addEventListener(
          'navigate',
          ({ destination }) => destination.sameDocument || resolve(location.hash),
        ),
      ),
  )
  await follow(page, `#/webview?url=${encodeURIComponent('/stand-in/')}`)
  // WebKit ignores the link while the app is still going back
  expect(await leftFrom).toBe('#/desk')
  await expect(page).toHaveURL(/\/stand-in\/$/)
})

test('all pages can be closed, even more than the browser history keeps', async ({ context, page }) => {
  await asCustomer(context)
  await open(page, '/lobby?step=0')
  for (let step = 1; step <= 55; step++) {
    await follow(page, `#/lobby?step=${step}`)
    await page.waitForFunction(step => history.state?.depth === step, step)
  }
  await page.evaluate(() => walk.toLobby())
  await expect(page).toHaveURL(/#\/lobby$/)
  await expect(page.locator('section.page')).toHaveCount(1)
})

test('all pages can be closed after navigation in a frame', async ({ page }) => {
  await open(page, '/desk')
  await follow(page, '#/desk?step=1')
  await expect(shown(page).getByTestId('params')).toContainText('1')
  await page.evaluate(async () => {
    const frame = Object.assign(document.createElement('iframe'), { src: '/stand-in/' })
    await new Promise(resolve => (document.body.appendChild(frame).onload = resolve))
    await new Promise(resolve => setTimeout(resolve))
    frame.contentWindow!.location.hash = 'further'
  })
  await page.evaluate(() => walk.toLobby())
  await expect(page).toHaveTitle('Lobby')
  await page.goBack()
  expect(page.url()).toBe('about:blank')
})

test('a jump home arrives in a tab that the browser has restored, even when it loads slowly', async ({
  page,
}) => {
  const app = '/tests/pages/index.html'
  for (const load of ['fast', 'slow', 'failed']) {
    await open(page, '/desk')
    await openRestored(page, '/desk?step=1')
    await expect(shown(page).getByTestId('params')).toContainText('1')

    const request = new Promise<Route>(resolve => void page.route(`**${app}`, resolve, { times: 1 }))
    await page.evaluate(() => void walk.toLobby())
    const document = await request
    // the app stops waiting and opens the page where it is
    if (load === 'slow') await page.waitForEvent('framenavigated')
    // Chrome soon reloads a page that has failed, so do not look for its address
    const arrived = page.waitForEvent('framenavigated')
    await (load === 'failed' ? document.abort() : document.continue())
    await arrived
    if (load !== 'failed') await expect(page).toHaveTitle('Lobby')
    // a link that is followed afterwards is no part of the jump
    await page.goto(`${app}?link#/desk`)
    await expect(page).toHaveTitle('Desk')
  }
})

test('after a jump home, a step forward opens none of the closed pages', async ({ page }) => {
  await open(page, '/desk')
  await follow(page, '#/desk?step=1')
  await expect(shown(page).getByTestId('params')).toContainText('1')
  await page.evaluate(() => walk.toLobby())
  // to the closed page, and back again
  await page.evaluate(async () => {
    history.forward()
    for (const _ of [1, 2]) await new Promise(done => addEventListener('popstate', done, { once: true }))
  })
  await expect(page).toHaveTitle('Lobby')

  await follow(page, '#/desk?step=2')
  await expect(page).toHaveTitle('Desk')
  await page.goBack()
  await expect(page).toHaveTitle('Lobby')
  await page.goForward()
  await expect(shown(page).getByTestId('params')).toContainText('2')
})

test('a booking check that ends after the customer has closed the options or left opens no page', async ({
  backend,
  context,
  page,
}) => {
  await asCustomer(context)
  await open(page, '/desk')
  await follow(page, '#/prodDetail/blue/1004/1004')
  for (const leaves of [false, true]) {
    const check = backend.hold('POST /bsc-guide/reservation/check')
    await page.getByRole('button', { name: '立即预约' }).click()
    await page.getByRole('button', { name: '确定' }).click()
    await check.arrived
    await page.goBack()
    await expect(page.getByRole('dialog')).toHaveCount(0)
    await endDoublePress(page)
    if (leaves) await page.goBack()
    await expect(page).toHaveTitle(leaves ? 'Desk' : '产品详情')
    const late = page.waitForResponse(/reservation\/check/)
    check.release()
    await (await late).finished()
  }
  await page.getByLabel('Words').fill('still here')
  await expect(page).toHaveTitle('Desk')
})

test('going back closes the layers first, and then leaves the page', async ({ context, page }) => {
  await asCustomer(context)
  await page.clock.install()
  await page.goto('/stand-in/')
  await open(page, '/prodDetail/blue/1004/1004')
  const sheet = page.getByRole('dialog', { name: '请选择拍摄产品' })
  const viewer = page.getByRole('dialog', { name: '照片' })
  const goBack = () => page.evaluate(() => history.back())

  await page.getByRole('button', { name: '立即预约' }).click()
  await sheet.getByRole('button', { name: /^查看/ }).first().click()
  await expect(viewer.getByRole('img').first()).toBeVisible()
  await stopClock(page)
  await page.evaluate(() => {
    history.back()
    addEventListener('popstate', () => history.back(), { once: true })
  })
  await page.waitForTimeout(300)
  await page.clock.resume()
  await expect(viewer).toBeHidden()
  await expect(sheet, 'a double press closes one layer').toBeVisible()
  await endDoublePress(page)
  await goBack()
  await expect(sheet).toBeHidden()
  await expect(page).toHaveTitle('产品详情')
  await endDoublePress(page)
  await page.goBack()
  await expect(page).toHaveURL(/\/stand-in\/$/)
})

test('several pages can be closed at once in a tab that the browser has restored', async ({
  context,
  page,
}) => {
  await asCustomer(context)
  await open(page, '/lobby')
  await openRestored(page, '/desk')
  await page.getByRole('button', { name: 'Open the layer' }).click()
  await page.getByRole('button', { name: 'On from here' }).click()
  await expect(page).toHaveTitle('Private desk')
  // later, because a step that loads another document could take the script's answer with it
  await page.evaluate(() => void setTimeout(() => walk.back(2)))
  await expect(page).toHaveTitle('Lobby')
})

test('going back closes the menu of an order and the filters of the catalogue', async ({ context, page }) => {
  await asCustomer(context)
  for (const [address, button, layer, openTab = open] of [
    ['/home/orderList', '更多', page.getByRole('menu')],
    ['/home/allProdList', '筛选', page.getByRole('dialog', { name: '筛选' })],
    [
      '/prodDetail/blue/1004/1004',
      '立即预约',
      page.getByRole('dialog', { name: '请选择拍摄产品' }),
      openRestored,
    ],
  ] as const) {
    await page.goto('/stand-in/')
    await openTab(page, address)
    await shown(page).getByRole('button', { name: button, exact: true }).first().click()
    await expect(layer).toBeVisible()
    await page.evaluate(() => history.back())
    await expect(layer).toHaveCount(0)
    await expect(page).toHaveURL(new RegExp(`#${address}$`))
  }
})

test('a password page opened by a link leads to the login by SMS code', async ({ context, page }) => {
  await remember(context, { storageCity: HANGZHOU })
  await open(page, '/login')
  await page.getByRole('button', { name: '去使用验证码登录' }).click()
  await expect(page).toHaveURL(/#\/welcome/)
})

test('after a request for a company shoot, the way back to the official site skips the form', async ({
  context,
  page,
}) => {
  await asCustomer(context)
  await context.route('**/official/', route =>
    route.fulfill({ contentType: 'text/html', body: '<title>official</title>' }),
  )
  await open(page, '/business/step3/mobileOfficial')
  await page.getByRole('button', { name: '返回首页' }).click()
  await expect(page).toHaveTitle('official')
  await page.goBack()
  expect(page.url()).toBe('about:blank')
})
