import type { Page } from '@playwright/test'
import { chromiumPath } from '../build/chromium.js'
import { STAND_IN } from '../shell/standIn/address'
import { atCashier, bookFromProduct, logInAs, newOrders, payButton } from './checkout'
import { asCustomer, connect, endDoublePress, expect, stopClock, tapTwice, test } from './fixtures'
import { signUpBookAndPay } from './storySteps'

// Tests the folder for the native shell, with a stand-in for the phone.
test.use({
  app: 'dist-stand-in-phone',
  launchOptions: {
    executablePath: chromiumPath(),
    // like a native web view, which lets the shell access pages of every host
    args: ['--disable-web-security', '--disable-site-isolation-trials', '--disable-quic'],
  },
})

test.beforeEach(async ({ context, backend }) => {
  await connect(context, backend)
  await context.route('https://story.example/**', route => {
    const { pathname } = new URL(route.request().url())
    const body = `<title>Story ${pathname}</title><a href="/next">Read on</a>`
    return route.fulfill({ contentType: 'text/html', body })
  })
})

const titleBar = (page: Page) => page.locator('.title-view')
const root = (page: Page) => page.frameLocator('iframe[title=root]')
const rootFrame = (page: Page) => page.frames().find(frame => frame.url().includes('/app/index.html'))!
const tapBack = (page: Page) => titleBar(page).click({ position: { x: 20, y: 25 } })

/** Waits until the launch page has started the app. */
const seeApp = (page: Page) => expect(root(page).getByRole('button', { name: '首页' })).toBeVisible()

async function openPhone(page: Page, { isNew = false } = {}) {
  if (!isNew) await page.addInitScript(() => top === window && localStorage.setItem('hasShownPopup', 'true'))
  await page.goto('/')
  await seeApp(page)
}
const openFromApp = (page: Page, address: string) =>
  rootFrame(page).evaluate(to => void (window.$location!.href = to), address)

test('the title bar shows the page title, and a page can refuse to be left', async ({ page }) => {
  await openPhone(page)
  await expect(titleBar(page)).toHaveCount(0)
  await openFromApp(page, '#/protocol')
  await expect(titleBar(page)).toHaveText('青禾映服务协议')
  await expect(root(page).locator('.rich-text')).toHaveCSS('padding', '20px')
  await openFromApp(page, '#/privacyAgreement')
  await expect(titleBar(page)).toHaveText('青禾映隐私政策')

  await rootFrame(page).evaluate(() => {
    window.enableAlertBeforeUnload = answer => Object.assign(window, { answer })
  })
  const answer = (mayLeave: boolean) =>
    rootFrame(page).evaluate(`answer(${mayLeave}); answer = undefined; disableAlertBeforeUnload()`)
  await tapBack(page)
  await page.waitForTimeout(300)
  await expect(titleBar(page)).toHaveText('青禾映隐私政策')
  await answer(true)
  await expect(titleBar(page)).toHaveText('青禾映服务协议')

  await tapBack(page)
  await expect(titleBar(page)).toHaveCount(0)
  await seeApp(page)
})

test('each press of the back key goes back one step, and finally leaves the app', async ({
  context,
  page,
}) => {
  await asCustomer(context)
  await page.clock.install()
  await openPhone(page)
  const pressBackKey = () => page.locator('#back-key').dispatchEvent('click')
  const sheet = root(page).getByRole('dialog')
  await openFromApp(page, '#/protocol')
  await expect(titleBar(page)).toHaveText('青禾映服务协议')
  await openFromApp(page, '#/prodDetail/blue/1004/1004')
  await root(page).getByRole('button', { name: '立即预约' }).click()
  await expect(sheet).toBeVisible()
  await page.clock.runFor(500)
  await pressBackKey()
  await expect(sheet).toBeHidden()
  await expect(titleBar(page)).toHaveText('产品详情')

  // a double tap only goes back once
  await stopClock(page)
  await titleBar(page).dblclick({ position: { x: 20, y: 25 } })
  await page.clock.resume()
  await expect(titleBar(page)).toHaveText('青禾映服务协议')
  await page.clock.runFor(1000)
  await expect(titleBar(page)).toHaveText('青禾映服务协议')

  // a page that never answers can be left after a time-out
  await rootFrame(page).evaluate(() => void (window.enableAlertBeforeUnload = () => {}))
  await stopClock(page)
  await tapBack(page)
  await page.clock.runFor(9000)
  await expect(titleBar(page)).toHaveText('青禾映服务协议')
  await page.clock.resume()
  await expect(titleBar(page)).toHaveCount(0)
  await rootFrame(page).evaluate(() => window.disableAlertBeforeUnload())

  await openFromApp(page, '#/home/orderList?from=message')
  const tab = root(page).locator('.page:not([inert]) [aria-current=page]')
  await expect(tab).toHaveText('订单')
  await page.clock.runFor(500)
  await expect(titleBar(page)).toHaveCount(0)
  await pressBackKey()
  await expect(tab).toHaveText('首页')
  await pressBackKey()
  await expect(page.getByRole('status')).toHaveText('桌面')
})

test('an address of another site opens over the app', async ({ page }) => {
  await openPhone(page)
  await openFromApp(page, 'https://story.example/')
  const over = page.frameLocator('iframe[title=router]')
  const story = page.frameLocator('iframe[title="https://story.example/"]')
  await expect(over.getByRole('heading')).toHaveText('Story /')
  await story.getByText('Read on').click()
  await expect(over.getByRole('heading')).toHaveText('Story /next')

  await tapTwice(over.getByRole('button', { name: '返回' }))
  await expect(over.getByRole('heading')).toHaveText('Story /')
  await endDoublePress(page)
  await over.getByRole('button', { name: '返回' }).click()
  await expect(page.locator('iframe[title=router]')).toBeHidden()
  await expect(titleBar(page)).toHaveCount(0)
})

test('only own pages get the bridge and can refuse to be left, even when opened from other pages', async ({
  page,
  context,
}) => {
  const OWN = 'https://localhost/'
  const FOREIGN = ['https://localhost.story.example/', 'https://story.example/']
  await context.route(
    url => [OWN, ...FOREIGN].includes(url.href),
    route =>
      route.fulfill({
        contentType: 'text/html',
        body: `<title>${route.request().url()}</title>
        <script>enableAlertBeforeUnload = answer => { document.body.append('Stay'); answer(false) }</script>`,
      }),
  )
  await openPhone(page)
  const over = page.frameLocator('iframe[title=router]')
  const shown = page.frameLocator(`iframe[title="${FOREIGN[0]}"]`).locator('body')
  const goOn = (address: string) => shown.evaluate((_, to) => void (location.href = to), address)
  const accessToShell = () =>
    shown.evaluate(() => ({
      bridge: !!window.$h5plus,
      scripts: document.querySelectorAll('script[src]').length,
    }))

  await openFromApp(page, FOREIGN[0])
  await expect(over.getByRole('heading')).toHaveText(FOREIGN[0])
  expect(await accessToShell()).toEqual({ bridge: false, scripts: 0 })

  await goOn(OWN)
  await expect(over.getByRole('heading')).toHaveText(OWN)
  expect(await accessToShell()).toEqual({ bridge: true, scripts: 1 })
  await expect.poll(() => shown.evaluate(() => !!window.askBeforeUnload), 'the script has run').toBe(true)
  await over.getByRole('button', { name: '返回' }).click()
  await expect(shown).toHaveText('Stay')
  await endDoublePress(page)

  await goOn(FOREIGN[1])
  await expect(over.getByRole('heading')).toHaveText(FOREIGN[1])
  expect(await accessToShell()).toEqual({ bridge: false, scripts: 0 })
  await over.getByRole('button', { name: '返回' }).click()
  await expect(over.getByRole('heading', { name: FOREIGN[1] })).toBeHidden()
})

test('the web view of the app never opens other addresses', async ({ page }) => {
  await openPhone(page)
  await rootFrame(page).evaluate(() => void (location.href = 'https://story.example/'))
  await expect(page.getByRole('status')).toHaveText('无法跳转https://story.example/')
  await openFromApp(page, 'javascript:document.body.remove()')
  await openFromApp(page, 'unknown://app')
  await seeApp(page)
})

/** Opens a page of another host offline, and returns the shell's error page. */
async function leaveOffline(page: Page) {
  await page.evaluate('phone.network = "none"')
  await openFromApp(page, 'https://story.example/')
  const failed = page.frameLocator('iframe[title="https://story.example/"]')
  await expect(failed.getByText('网络开小差了')).toBeVisible()
  const listens = () => !!window.disableAlertBeforeUnload && !!document.querySelector('button')?.onclick
  await expect.poll(() => failed.locator('body').evaluate(listens)).toBe(true)
  return failed
}

test('a page of another site that was opened offline loads when the network is back', async ({ page }) => {
  await openPhone(page)
  const story = await leaveOffline(page)
  await page.evaluate('phone.network = "wifi"; dispatchEvent(new Event("networkchange"))')
  await expect(story.getByText('Read on')).toBeVisible()
})

test('the error page reloads only the failed page, not the app', async ({ page }) => {
  await openPhone(page)
  await openFromApp(page, '#/protocol')
  const story = await leaveOffline(page)
  await page.evaluate('phone.network = "wifi"')
  await story.getByRole('button', { name: '刷新' }).click()
  await expect(story.getByText('Read on')).toBeVisible()
  await page.frameLocator('iframe[title=router]').getByRole('button', { name: '返回' }).click()
  await expect(titleBar(page)).toHaveText('青禾映服务协议')
})

test('without a permission, the customer can open the settings of the phone', async ({ page }) => {
  await openPhone(page)
  await page.evaluate('phone.permissions.GALLERY = "denied"')
  const texts = { title: '相册服务未开启', content: '', confirm: '开启', cancel: '取消' }
  const ask = (feature: string) =>
    rootFrame(page).evaluate(
      call =>
        new Promise(resolve => {
          window.resolveCheckPermission = resolve
          void window.$h5plus!.launchView.run(call)
        }),
      `globalRouter.checkPermission("${feature}", ${JSON.stringify(texts)})`,
    )
  expect(await ask('Camera')).toBe(true)
  expect(await ask('Album')).toBe(false)
  await page.getByRole('button', { name: '开启' }).click()
  await expect(page.getByRole('status')).toHaveText('系统设置')
})

test.describe('a newer package', () => {
  const comeBack = (page: Page) =>
    rootFrame(page).evaluate(() => void document.dispatchEvent(new Event('visibilitychange')))

  /** Starts version 3.18.9 with another version on the server. */
  async function start(page: Page, newest: string, status = 200) {
    await page.addInitScript(() => {
      Object.defineProperty(window, '_versionPatch', { get: () => '3.18.9', set() {} })
    })
    const asked = { versions: 0, packages: [] as string[] }
    await page.route('**/packages/version.json', route => {
      asked.versions++
      return route.fulfill({ json: { 'app-h5': newest } })
    })
    await page.route('**/packages/*.wgt', route => {
      asked.packages.push(route.request().url())
      return route.fulfill({ status, body: 'package' })
    })
    await openPhone(page)
    return asked
  }

  test('is installed once, and offers a restart when a tab is open', async ({ page, backend }) => {
    const check = backend.hold('POST /ab_test/isEnable')
    const asked = await start(page, '3.18.10')
    await openFromApp(page, '#/protocol')
    await expect(titleBar(page)).toHaveText('青禾映服务协议')
    check.release()
    await expect.poll(() => page.evaluate('phone.installed')).toHaveLength(1)
    const offer = page.getByText('新版本已下载完成，是否重启应用体验新版本？')
    await expect(offer).toBeHidden()
    await tapBack(page)
    await expect(offer).toBeVisible()
    await comeBack(page)
    await expect(page.getByRole('button', { name: '取消' })).toBeVisible()
    expect(asked.packages).toEqual([`${STAND_IN}/packages/app-h5-3.18.10.wgt`])
    expect(await page.evaluate('phone.installed')).toEqual(['app-h5-3.18.10.wgt'])

    const restart = page.waitForEvent('domcontentloaded')
    await page.getByRole('button', { name: '确定' }).click()
    await restart
  })

  for (const other of ['3.18.9', '3.9.10'])
    test(`is not installed if it is ${other}`, async ({ page }) => {
      const asked = await start(page, other)
      // wait until the first check has finished
      await expect.poll(() => comeBack(page).then(() => asked.versions)).toBeGreaterThan(1)
      expect(asked.packages).toEqual([])
    })

  test('is not requested on phones that the back end excludes', async ({ page, backend }) => {
    backend.answer('POST /ab_test/isEnable', () => false)
    const asked = await start(page, '3.18.10')
    const checks = () => backend.requests.filter(({ call }) => call === 'POST /ab_test/isEnable').length
    await expect.poll(() => comeBack(page).then(checks)).toBeGreaterThan(1)
    expect(asked.versions).toBe(0)
  })

  test('that fails to download is reported, and nothing is installed', async ({ page }) => {
    const report = page.waitForRequest(request => request.url().includes('download%20fail%3A%20500'))
    await start(page, '3.18.10', 500)
    await report
    expect(await page.evaluate('phone.installed')).toEqual([])
  })
})

test('the cashier opens over the app, and every way back leads to the orders', async ({
  context,
  page,
  backend,
}) => {
  await logInAs(context, 1)
  await openPhone(page)
  const cashier = page.frameLocator('iframe[title=cashier]')
  const seeOrders = () => expect.poll(() => rootFrame(page).url()).toMatch(/#\/home\/orderList$/)

  await openFromApp(page, '#/prodDetail/blue/1004')
  await bookFromProduct(root(page))
  await root(page).getByRole('switch').click()
  await root(page).getByRole('checkbox', { name: '支付宝' }).check()
  await payButton(root(page)).click()
  // go back without paying
  await expect(cashier.getByRole('heading', { name: '支付宝' })).toBeVisible()
  await page.locator('#back-key').dispatchEvent('click')
  await seeOrders()
  const [order] = newOrders(backend)
  expect(order.status).toBe('submitted')

  await openFromApp(page, `#/repayment/${order.orderNo}`)
  // the first time, WeChat neither opens nor answers
  await rootFrame(page).evaluate(() => {
    const native = window.$h5plus!
    const open = native.navigateToWxMiniprogram
    native.navigateToWxMiniprogram = () => {
      native.navigateToWxMiniprogram = open
      return new Promise(() => {})
    }
  })
  await expect(async () => {
    // on a slow machine, the cashier can cover the button before it has its heading
    const isOpen = await page.locator('iframe[title=cashier]').isVisible()
    if (!isOpen) await payButton(root(page)).click({ timeout: 1000 })
    await expect(cashier.getByRole('heading', { name: '微信支付' })).toBeVisible({ timeout: 500 })
  }).toPass()
  await atCashier(cashier, '微信支付', '149.00', '确认支付')
  await seeOrders()
  expect(order.status).toBe('wait_shooting')
})

test('an iPhone sends no personal data before the new customer agrees, on any page', async ({
  backend,
  context,
  page,
}) => {
  await context.grantPermissions(['geolocation'])
  await context.setGeolocation({ longitude: 121.45, latitude: 31.23 })
  /** Calls that send the location or identify the phone, and marketing. */
  const PERSONAL = /location\/detail|ab_test|getConfigs/
  const personalCalls = () => backend.requests.filter(({ call }) => PERSONAL.test(call))

  await openPhone(page, { isNew: true })
  await openFromApp(page, '#/prodDetail/blue/1004')
  const consent = root(page).getByRole('dialog', { name: '个人信息保护指引' })
  await consent.getByRole('button', { name: '《青禾映服务协议》' }).click()
  await expect(titleBar(page)).toHaveText('青禾映服务协议')
  await expect(consent).toBeHidden()
  await tapBack(page)
  await consent.getByRole('button', { name: '不同意' }).click()
  await root(page).getByRole('button', { name: '同意并继续' }).click({ trial: true })
  // analytics events are sent after a second
  await page.waitForTimeout(1500)
  expect(backend.events).toEqual([])
  expect(personalCalls()).toEqual([])

  await root(page).getByRole('button', { name: '同意并继续' }).click()
  await expect(root(page).getByRole('button', { name: '上海' }).first()).toBeVisible()
  await expect.poll(() => backend.events.length).toBeGreaterThan(0)
})

test('a new customer signs up, books and pays', async ({ page }) => {
  test.setTimeout(180_000)
  await openPhone(page, { isNew: true })
  await root(page).getByRole('button', { name: '同意', exact: true }).tap()
  await signUpBookAndPay({
    app: root(page),
    cashier: page.frameLocator('iframe[title=cashier]'),
    goBack: () => tapBack(page),
  })
})
