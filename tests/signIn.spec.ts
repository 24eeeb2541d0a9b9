import type { Page } from '@playwright/test'
import type { Backend } from '../backend/server'
import { Refusal } from '../backend/reply'
import { expect, open, openRestored, readToast, remember, test } from './fixtures'
import { loseConnection } from './members'

test.beforeEach(({ page }) => page.clock.install())

const PHONE = '13800000001'
const LOGIN = 'POST /user_auth/wxLoginByPhone'
const SMS = 'POST /appointment_platform/user/notify/get_sms_by_gee_test_token'
const sentCodes = (backend: Backend) => backend.requests.filter(({ call }) => call === SMS).length

const toast = (page: Page) => page.getByRole('status')
const solveCaptcha = (page: Page) => page.getByRole('button', { name: '点击完成验证' }).click()
const agree = (page: Page) => page.getByRole('checkbox', { name: /已阅读并同意/ }).check()
const next = (page: Page) => page.getByRole('button', { name: '登录', exact: true }).click()
const enterCode = async (page: Page, code: string) => {
  await page.getByLabel('验证码', { exact: true }).fill(code)
}

async function askForCode(page: Page) {
  await page.getByPlaceholder('请输入手机号码').fill(PHONE)
  await agree(page)
  await next(page)
  await solveCaptcha(page)
  await expect(page.getByRole('heading', { name: '请输入验证码' })).toBeVisible()
}

test('after the login, the requested page opens and the login pages leave the history', async ({
  backend,
  page,
}) => {
  await page.goto('/#/refundRule')
  await page.evaluate(() => (location.hash = '#/setting'))
  await expect(page).toHaveTitle('登录注册')

  // a number copied from the contacts
  await page.getByPlaceholder('请输入手机号码').fill('+86 138 0000 0001')
  await expect(page.getByPlaceholder('请输入手机号码')).toHaveValue(PHONE)
  await next(page)
  await readToast(page, '请阅读并同意底部协议')
  expect(sentCodes(backend)).toBe(0)
  await askForCode(page)
  await expect(page.getByText(`（+86）${PHONE}`)).toBeVisible()
  await expect(page.getByLabel('验证码', { exact: true })).toBeFocused()

  await enterCode(page, '123455')
  await readToast(page, '验证码不正确，请重新输入')
  await expect(page.getByLabel('验证码', { exact: true })).toBeFocused()
  await page.keyboard.type('123456')
  await readToast(page, '登录成功')
  await expect(page).toHaveTitle('设置')

  const results = () => backend.events.filter(({ event }) => event === 'loginResult')
  await expect.poll(() => results().map(({ properties }) => properties.is_success)).toEqual([false, true])
  expect(results()[1]).toMatchObject({ login_id: '1' })

  const views = () =>
    backend.events.filter(({ event }) => event === '$pageview').map(({ properties }) => properties.$title)
  await expect.poll(views).toContain('设置')
  expect(views(), 'pages that nobody has seen').not.toContain('首页')

  await page.goBack()
  await expect(page).toHaveTitle('首页')
  expect(page.url()).not.toMatch(/welcome|smsCodeLogin/)
})

test('after a login on their own initiative, customers are back on their page with its input', async ({
  page,
}) => {
  await open(page, '/desk')
  await page.getByLabel('Words').fill('half a sentence')
  await page.evaluate(() => (location.hash = '#/welcome'))
  await askForCode(page)
  await enterCode(page, '123456')
  await expect(page.getByTestId('customer')).toHaveText('林小满')
  await expect(page.getByLabel('Words')).toHaveValue('half a sentence')
})

test('the code is found in a copied message, in a tab that was restored after a look at it', async ({
  page,
}) => {
  await open(page, '/lobby')
  await openRestored(page, '/setting')
  await askForCode(page)
  await enterCode(page, '【青禾映】您的验证码是123456，10分钟内有效，请勿告诉他人。')
  await expect(page).toHaveTitle('设置')
})

test('a second code can be requested after one minute, also when the page was reloaded', async ({
  backend,
  page,
}) => {
  await page.goto('/#/setting')
  await page.getByPlaceholder('请输入手机号码').fill(PHONE)
  await agree(page)
  await next(page)
  await page.clock.runFor(100)
  await solveCaptcha(page)
  await expect(toast(page)).toHaveText('已发送')
  await page.clock.runFor(15_000)

  await page.reload()
  await page.clock.runFor(1000)
  const resend = page.getByRole('button', { name: /重新发送验证码/ })
  await expect(resend).toHaveText(/（[1-4]\ds）/)
  await expect(resend).toBeDisabled()
  await page.clock.runFor(60_000)
  await resend.click()
  await page.clock.runFor(100)
  await solveCaptcha(page)
  await expect(resend).toHaveText(/（(60|5\d)s）/)
  expect(sentCodes(backend)).toBe(2)

  // the destination after the login is still known
  await enterCode(page, '123456')
  await page.clock.runFor(5000)
  await expect(page).toHaveTitle('设置')
})

test('after a lost connection, the customer can go on with another tap', async ({
  backend,
  context,
  page,
}) => {
  await context.route('**/captcha.js*', route => route.abort())
  await page.goto('/#/welcome')
  await page.getByPlaceholder('请输入手机号码').fill(PHONE)
  await agree(page)
  await next(page)
  await readToast(page, '网络异常，请切换网络后重试～')
  await context.unroute('**/captcha.js*')
  // the next download stands still
  await context.route('**/captcha.js*', () => {}, { times: 1 })
  await next(page)
  await expect(toast(page)).toHaveText('加载中')
  await page.clock.fastForward(60_000)
  await readToast(page, '网络异常，请切换网络后重试～')
  // the SMS arrives although the reply is lost
  backend.loseReply(SMS)
  await next(page)
  await solveCaptcha(page)
  await readToast(page, '网络不稳定，若已收到验证码请直接输入')
  await expect(page.getByRole('heading', { name: '请输入验证码' })).toBeVisible()

  for (const gateway of ['gateway-1', 'gateway-2'] as const) backend.breakGateway(gateway)
  await enterCode(page, '123456')
  await readToast(page, '网络异常，请切换网络后重试～')
  for (const gateway of ['gateway-1', 'gateway-2'] as const) backend.mendGateway(gateway)

  // the code is used up when the connection breaks again, on both gateways
  loseConnection(backend, 'GET /appointment_platform/user/user/detail')
  await next(page)
  await readToast(page, '网络异常，请切换网络后重试～')
  await next(page)
  await expect(page).toHaveTitle('首页')
  expect(backend.requests.filter(({ call }) => call === LOGIN)).toHaveLength(1)
})

test('the requested page opens even when the customer goes back during a slow login', async ({
  backend,
  page,
}) => {
  await page.goto('/#/setting')
  await askForCode(page)
  const login = backend.hold(LOGIN)
  await enterCode(page, '123456')
  await login.arrived
  await page.goBack()
  await expect(page.getByPlaceholder('请输入手机号码')).toBeVisible()
  login.release()
  await expect(page).toHaveTitle('设置')
})

test('an expired login is renewed before the page opens', async ({ context, page }) => {
  await remember(context, { 'x-stream-id-jssdk': 'of yesterday' })
  await page.goto('/#/setting')
  await askForCode(page)
  await enterCode(page, '123456')
  await expect(page).toHaveTitle('设置')
})

test('the login succeeds even when the cart cannot be counted', async ({ backend, page }) => {
  backend.answer('POST /bsc-guide/shopCart/count', () => {
    throw new Refusal('购物车暂时无法打开')
  })
  await page.goto('/#/setting')
  await askForCode(page)
  await enterCode(page, '123456')
  await expect(page).toHaveTitle('设置')
})

/** Adds the carriers' SDK, which does or does not confirm the phone's number. */
const carrier = (page: Page, confirms: boolean) =>
  page.addInitScript(yes => {
    class GOP {
      success = (_: object) => {}
      fail = () => {}
      onGatewaySuccess = (run: (result: object) => void) => ((this.success = run), this)
      onGatewayFail = (run: () => void) => ((this.fail = run), this)
      gateway = () => (yes ? this.success({ process_id: 'p', accesscode: 'a' }) : this.fail())
    }
    Object.assign(window, { GOP })
  }, confirms)

test('a number confirmed by the carrier needs no SMS code', async ({ backend, page }) => {
  await carrier(page, true)
  await page.goto('/#/setting')
  await page.getByPlaceholder('请输入手机号码').fill(PHONE)
  await agree(page)
  await next(page)
  await solveCaptcha(page)
  await expect(toast(page)).toHaveText('本机号码校验通过\n登录成功')
  await expect(page).toHaveTitle('设置')
  expect(sentCodes(backend)).toBe(0)
})

test('on Wi-Fi, the app does not ask the carrier', async ({ backend, page }) => {
  await carrier(page, true)
  await page.addInitScript(() =>
    Object.assign(window, {
      $h5plus: {
        isAndroid: true,
        networkType: 'wifi',
        onNetworkChange: () => {},
        askFor: async () => 'denied',
      },
    }),
  )
  await page.goto('/#/welcome')
  await askForCode(page)
  expect(sentCodes(backend)).toBe(1)
})

for (const [who, confirms] of [
  ['the carrier', false],
  ['the back end', true],
] as const)
  test(`an SMS code is sent without a second captcha when ${who} does not confirm the number`, async ({
    backend,
    page,
  }) => {
    await carrier(page, confirms)
    backend.answer('POST /user_auth/h5_local_verification', () => {
      throw new Refusal('本机号码校验失败')
    })
    await page.goto('/#/welcome')
    await askForCode(page)
    expect(sentCodes(backend)).toBe(1)
  })
