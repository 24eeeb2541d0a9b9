import type { Page } from '@playwright/test'
import { asCustomer, expect, open, readToast, test } from './fixtures'

test.beforeEach(({ page }) => page.clock.install())

/** Logs in by password on the login page that a link has opened. */
async function logIn(page: Page, link: string) {
  await page.goto(`/#/welcome?${link}`)
  await page.getByRole('button', { name: '去使用密码登录' }).click()
  await page.getByPlaceholder('请输入手机号码').locator('visible=true').fill('13800000001')
  await page.getByPlaceholder('请输入您的密码').fill('qinghe123')
  await page.getByRole('checkbox').locator('visible=true').check()
  await page.getByRole('button', { name: '登录', exact: true }).click()
  await page.getByRole('button', { name: '点击完成验证' }).click()
  await readToast(page, '登录成功')
}

test.describe('after the login, a link opens', () => {
  const encoded = encodeURIComponent

  test('a page on our own host, with the login token', async ({ baseURL, page }) => {
    await logIn(page, `returnUrl=${encoded(`${baseURL}/mini-program/?a=1`)}`)
    await expect(page).toHaveTitle('小程序')
    expect(page.url()).toMatch(/\?a=1&x_stream_id=[\w-]+&t=\d+$/)
    await page.goBack()
    await expect(page).toHaveTitle('首页')
  })

  test('another host, without the token and only when the customer agrees', async ({ context, page }) => {
    await context.route('https://studio.example/**', route =>
      route.fulfill({ contentType: 'text/html', body: '<title>outside</title>' }),
    )
    const link = `returnUrl=${encoded('https://studio.example/#/a')}`
    const question = page.getByRole('dialog').filter({ hasText: /前往\s*studio\.example\s*请勿/ })
    await logIn(page, link)
    await question.getByRole('button', { name: '留在这里' }).click()
    await expect(question).toBeHidden()
    await expect(page).toHaveTitle('首页')

    await page.goto('about:blank')
    await logIn(page, link)
    await question.getByRole('button', { name: '继续前往' }).click()
    await expect(page).toHaveTitle('outside')
    expect(page.url()).toMatch(/^https:\/\/studio\.example\/#\/a\?t=\d+$/)
  })

  test('the home tab with `back=false`, even if another page needed the login before', async ({ page }) => {
    await page.goto('/#/setting')
    await expect(page).toHaveTitle('登录注册')
    await page.goto('/#/home/allProdList')
    await expect(page).not.toHaveTitle('登录注册')
    await logIn(page, 'back=false')
    await expect(page).toHaveTitle('首页')
  })

  for (const [link, title] of [
    [`returnUrl=${encoded('#/accountSecurity?step=1')}`, '账号安全'],
    [`returnUrl=${encoded('javascript:document.title="run"')}`, '首页'],
    [`returnUrl=${encoded('//studio.example/')}`, '首页'],
    ['returnUrl=https%3A%2F%2Fstudio.example%2F%E0%A4%A', '首页'],
    ['back=0', '首页'],
  ])
    test(`${title} for ${link}`, async ({ page }) => {
      await logIn(page, link)
      await expect(page).toHaveTitle(title)
    })
})

test.describe('in WeChat', () => {
  test.use({ userAgent: 'MicroMessenger' })

  for (const address of ['#/desk?step=1', '?step=1#/desk'])
    test(`WeChat's sign-in returns to ${address}`, async ({ page }) => {
      await page.goto(`/tests/pages/index.html${address}`)
      await expect(page.getByTestId('customer')).toHaveText('nobody')
      await page.getByRole('button', { name: 'Log in first' }).click()
      await expect(page.getByTestId('customer')).toHaveText('林小满')
      await expect(page.getByTestId('params')).toHaveText('{"step":"1"}')
      expect(page.url()).not.toContain('temp')
    })

  test("WeChat's sign-in does not open when the customer has left the page", async ({
    backend,
    context,
    page,
  }) => {
    const SILENT_LOGIN = 'GET /user_auth/login/token'
    await asCustomer(context)
    const login = backend.hold(SILENT_LOGIN)
    backend.failOnce(SILENT_LOGIN)
    await open(page, '/desk')
    const exits: string[] = []
    page.on('request', request => request.isNavigationRequest() && exits.push(request.url()))
    await page.getByRole('button', { name: 'Log in first' }).click()
    await expect(page.getByRole('status').filter({ hasText: '登录中' })).toBeVisible()
    await page.evaluate(() => (location.hash = '#/lobby'))
    await expect(page).toHaveTitle('Lobby')
    login.release()
    await expect(page.getByRole('status')).toHaveText('服务繁忙')
    expect(exits).toEqual([])
    await expect(page).toHaveTitle('Lobby')
  })
})

test('a WeChat token in a shared link does not log in', async ({ page }) => {
  await page.goto('/tests/pages/index.html?temp_token=temp-1#/desk')
  await expect(page).toHaveTitle('Desk')
  await page.getByRole('button', { name: 'Follow the link' }).click()
  await expect(page.getByTestId('answer')).toHaveText('false')
  expect(page.url()).toMatch(/index\.html#\/desk$/)
})

test('a mini program opens a page that needs a login with the token of its customer', async ({
  backend,
  page,
}) => {
  backend.chain.sessions.set('from-mini-program', 1)
  await page.goto('/#/invoiceTabs?miniApp=true&x_stream_id=from-mini-program')
  await expect(page).toHaveTitle('开具电子发票')
})

test('a token in a link logs in its owner; an invalid token changes nothing', async ({
  backend,
  context,
  page,
}) => {
  backend.chain.sessions.set('token-of-dachuan', 2)
  await asCustomer(context)
  const start = async (address: string) => {
    await page.goto('about:blank')
    await open(page, address)
  }
  const customer = page.getByTestId('customer')
  // whose login can still be renewed stays logged in
  await page.goto('/#/invoiceTabs?x_stream_id=token-of-dachuan')
  await expect(page).toHaveTitle('开具电子发票')
  await start('/desk')
  await expect(customer).toHaveText('林小满')

  await start('/xStreamLogin?x_stream_id=wrong')
  await readToast(page, '请先登录')
  const login = page.waitForResponse(/login\/token/)
  await start('/desk')
  await expect(customer).toHaveText('林小满')
  // a page that is left during its login repeats it
  await (await login).finished()

  // the stored account must not log in at the same time
  const logins = () => backend.requests.filter(({ call }) => call === 'GET /user_auth/login/token').length
  const before = logins()
  await start('/xStreamLogin?x_stream_id=token-of-dachuan')
  await expect(page).toHaveTitle('我的')
  expect(logins()).toBe(before)
  await start('/desk')
  await expect(customer).toHaveText('陈大川')
})
