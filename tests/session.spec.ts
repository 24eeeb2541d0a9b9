import type { Page } from '@playwright/test'
import { PASSWORD } from '../backend/data/customers'
import { customerOf, Refusal } from '../backend/reply'
import { follow } from './accountSteps'
import { asCustomer, expect, open, remember, test } from './fixtures'

const ASK = 'GET /ab_test/isEnable'
const SEND = 'POST /ab_test/isEnable'
const DETAIL = 'GET /appointment_platform/user/user/detail'
const SILENT_LOGIN = 'GET /user_auth/login/token'

const customer = (page: Page) => page.locator('.page:not([inert])').getByTestId('customer')
const tap = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click()
const stored = (page: Page, key: string) =>
  page.evaluate(name => {
    dispatchEvent(new Event('pagehide'))
    return localStorage.getItem(name)
  }, key)

test('customers stay logged in when they reload without a network', async ({ backend, context, page }) => {
  await asCustomer(context)
  await open(page, '/desk')
  await expect(customer(page)).toHaveText('林小满')
  for (const gateway of ['gateway-1', 'gateway-2', 'business'] as const) backend.breakGateway(gateway)
  await page.reload()
  await expect(customer(page)).toHaveText('林小满')

  // the next start with a network logs in again
  for (const gateway of ['gateway-1', 'gateway-2', 'business'] as const) backend.mendGateway(gateway)
  const logins = () => backend.requests.filter(({ call }) => call === SILENT_LOGIN).length
  const before = logins()
  await page.reload()
  await expect.poll(logins).toBeGreaterThan(before)
})

for (const address of ['/member/level', '/refund/1'])
  test(`${address} needs a login`, async ({ page }) => {
    await open(page, address)
    await expect(page).toHaveTitle('登录注册')
  })

/** Logs in by password; the login page is open. */
async function logIn(page: Page, phone: string) {
  await expect(page).toHaveTitle('登录注册')
  const form = page.locator('.page:not([inert])')
  await tap(page, '去使用密码登录')
  await form.getByPlaceholder(/密码/).fill(PASSWORD)
  await form.getByPlaceholder('请输入手机号码').fill(phone)
  await form.getByRole('checkbox', { name: /已阅读并同意/ }).check()
  await tap(page, '登录')
  await tap(page, '点击完成验证')
  await expect(page.getByRole('status')).toHaveText('登录成功')
}

test('a stored login token logs in; when it has expired, the app starts logged out', async ({
  backend,
  context,
  page,
}) => {
  backend.chain.sessions.set('of an hour ago', 1)
  await remember(context, { 'x-stream-id-jssdk': 'of an hour ago' })
  await open(page, '/desk')
  await expect(customer(page)).toHaveText('林小满')
  await expect.poll(() => stored(page, 'STATE_SNAPSHOT')).toContain('林小满')

  backend.chain.sessions.clear()
  await page.goto('/#/home/profile')
  await expect(page.getByRole('button', { name: '登录/注册' })).toBeVisible()
  await expect(page.getByText('林小满')).toHaveCount(0)
  await follow(page, '#/accountSecurity')
  await logIn(page, '13800000001')
  await expect(page).toHaveTitle('账号安全')
})

test('when the session ends, the page keeps its input and repeats its call after the login', async ({
  backend,
  context,
  page,
}) => {
  await asCustomer(context)
  backend.answer(SEND, call => customerOf(call).profile.name)
  const answer = page.getByTestId('answer')
  await open(page, '/privateDesk')
  await page.getByLabel('Words').fill('half a sentence')
  // another phone with the same account can end it again at once
  for (const time of ['first', 'second']) {
    backend.chain.sessions.clear()
    await tap(page, 'Send')
    await expect(answer, time).toHaveText('林小满')
  }

  await page.evaluate(() => localStorage.removeItem('login_token'))
  // a refused call of the start would open the login page, too
  await page.reload({ waitUntil: 'networkidle' })
  await page.getByLabel('Words').fill('half a sentence')
  await expect(customer(page)).toHaveText('林小满')
  backend.chain.sessions.clear()
  await tap(page, 'Send')
  await expect(page).toHaveTitle('登录注册')
  await page.goBack()
  await expect(answer).toContainText('refused')
  // the refusal comes late
  const refusal = backend.hold(SEND)
  await tap(page, 'Send')
  await refusal.arrived
  await page.waitForTimeout(1000)
  refusal.release()
  await logIn(page, '13800000001')
  await expect(answer).toHaveText('林小满')
  await expect(page.getByLabel('Words')).toHaveValue('half a sentence')

  await page.evaluate(() => localStorage.setItem('activeShopCartIds', 'hers'))
  backend.chain.sessions.clear()
  await tap(page, 'Send')
  await logIn(page, '13800000002')
  await expect(page).toHaveTitle('首页')
  expect(await stored(page, 'activeShopCartIds')).toBeNull()
  expect(await stored(page, 'STATE_SNAPSHOT')).not.toContain('林小满')
  expect(
    backend.requests.filter(
      ({ call, headers }) => call === SEND && backend.chain.sessions.has(headers['x-stream-id'] as string),
    ),
  ).toEqual([])
})

test('after going back from the login page, it does not open again for an earlier tap', async ({
  backend,
  context,
  page,
}) => {
  await asCustomer(context)
  await open(page, '/privateDesk')
  await page.waitForLoadState('networkidle')
  await page.evaluate(() => localStorage.removeItem('login_token'))
  backend.chain.sessions.clear()
  backend.answer(ASK, customerOf)
  backend.answer(SEND, () => {
    throw new Refusal('too late', 401)
  })
  const earlier = backend.hold(SEND)
  await tap(page, 'Send')
  await earlier.arrived
  await tap(page, 'Ask')
  await expect(page).toHaveTitle('登录注册')
  await page.goBack()
  await expect(page.getByTestId('answer')).toHaveText('refused: 请先登录')
  earlier.release()
  await expect(page.getByTestId('answer')).toHaveText('refused: too late')
})

test('after another tab has opened over the login page, the next refused call asks for the login', async ({
  backend,
  page,
}) => {
  backend.answer(ASK, customerOf)
  await open(page, '/deskTab')
  await tap(page, 'Ask')
  await expect(page).toHaveTitle('登录注册')
  await follow(page, '#/home/profile')
  await expect(page).toHaveTitle('我的')
  await follow(page, '#/desk')
  await tap(page, 'Ask')
  await expect(page).toHaveTitle('登录注册')
})

test('after another customer has logged in, the page below is opened again for them', async ({
  backend,
  context,
  page,
}) => {
  await asCustomer(context)
  backend.chain.sessions.set('his', 2)
  await open(page, '/desk')
  await expect(customer(page)).toHaveText('林小满')
  await page.getByLabel('Words').fill('half a sentence')
  await follow(page, '#/shootingRemind/1/any?x_stream_id=his')
  await expect.poll(() => stored(page, 'STATE_SNAPSHOT')).toContain('陈大川')
  await page.goBack()
  await expect(page).toHaveTitle('Desk')
  await expect(customer(page)).toHaveText('陈大川')
  await expect(page.getByLabel('Words')).toHaveValue('')
})

for (const how of [
  'at once',
  'before the next call, when it has missed the event',
  'before the next call, also after a late reply',
])
  test(`a tab follows another one that logs in somebody else, ${how}`, async ({ backend, context, page }) => {
    await asCustomer(context)
    backend.chain.sessions.set('his', 2)
    if (how !== 'at once') {
      await page.addInitScript(() => {
        addEventListener('storage', event => event.stopImmediatePropagation(), { capture: true })
      })
      // its calls would be the next ones
      await page.route('**/assets/preload-*.js', route => route.abort())
    }
    await open(page, '/privateDesk')
    await expect(customer(page)).toHaveText('林小满')
    const late = how.includes('late') ? backend.hold(DETAIL) : undefined
    if (late) await follow(page, '#/accountCancel/phone')
    await late?.arrived

    const otherTab = await context.newPage()
    await open(otherTab, '/shootingRemind/1/any?x_stream_id=his')
    await expect.poll(() => stored(otherTab, 'STATE_SNAPSHOT')).toContain('陈大川')
    if (late) {
      await otherTab.close()
      const reply = page.waitForResponse(/user\/detail/)
      late.release()
      await (await reply).finished()
      await page.goBack()
    }
    if (how !== 'at once') await tap(page, 'Send')
    await expect(page).toHaveTitle('首页')
    await page.getByRole('dialog').getByRole('button', { name: '确认' }).click()
    for (const tab of late ? [page] : [page, otherTab]) {
      await follow(tab, '#/desk')
      await expect(customer(tab)).toHaveText('陈大川')
    }
    expect(backend.requests.filter(({ call }) => call === SEND)).toEqual([])

    if (how !== 'at once') return
    await tap(otherTab, 'Sign out')
    // a tab in the background draws no frames, so the earlier dialog can still be closing
    const notice = page.getByRole('dialog').filter({ hasText: '您已在其他页面退出登录' })
    await expect(notice).toHaveCount(1)
  })

test('a coupon code that one customer has entered is not redeemed for the next one', async ({
  backend,
  context,
  page,
}) => {
  await asCustomer(context)
  backend.chain.sessions.set('his', 2)
  await open(page, '/coupon')
  await tap(page, '兑换优惠券')
  await page.getByPlaceholder('输入兑换码').fill('GIFT40')
  const coupons = backend.hold('GET /appointment_platform/user/coupon/preferential_cards')
  await tap(page, '确认')
  await coupons.arrived

  await open(await context.newPage(), '/shootingRemind/1/any?x_stream_id=his')
  await expect(page).toHaveTitle('首页')
  coupons.release()
  await page.getByRole('dialog').getByRole('button', { name: '确认' }).click()
  await follow(page, '#/coupon')
  await expect(page.getByRole('button', { name: '兑换优惠券' })).toBeVisible()
  expect(backend.requests.filter(({ call }) => call.endsWith('bind_preferential_code'))).toEqual([])
})

test('a tab keeps its input when the same customer logs in again in another one', async ({
  backend,
  context,
  page,
}) => {
  await remember(context, { 'x-stream-id-jssdk': 'of last night' })
  backend.chain.sessions.set('of last night', 1)
  backend.answer(SEND, call => customerOf(call).profile.name)
  await open(page, '/privateDesk')
  await page.getByLabel('Words').fill('half a sentence')
  // a refused call of the start would open the login page
  await page.waitForLoadState('networkidle')
  backend.chain.sessions.clear()

  const otherTab = await context.newPage()
  await otherTab.addInitScript(() => localStorage.removeItem('STATE_SNAPSHOT'))
  await open(otherTab, '/desk')
  await tap(otherTab, 'Log in first')
  await logIn(otherTab, '13800000001')
  await expect(customer(otherTab)).toHaveText('林小满')
  await tap(page, 'Send')
  await expect(page.getByTestId('answer')).toHaveText('林小满')
  await expect(page.getByLabel('Words')).toHaveValue('half a sentence')
})

test('a tab that shows a visitor logs in with another one, and keeps its input', async ({
  backend,
  context,
  page,
}) => {
  backend.chain.sessions.set('hers', 1)
  await open(page, '/desk')
  await expect(customer(page)).toHaveText('nobody')
  await page.getByLabel('Words').fill('half a sentence')
  const waitingTab = await context.newPage()
  await open(waitingTab, '/privateDesk')
  await expect(waitingTab).toHaveTitle('登录注册')

  const otherTab = await context.newPage()
  await open(otherTab, '/shootingRemind/1/any?x_stream_id=hers')
  await expect(customer(page)).toHaveText('林小满')
  await expect(page.getByLabel('Words')).toHaveValue('half a sentence')
  await expect(waitingTab).toHaveTitle('Private desk')
})

test('a call refused during the silent login is repeated', async ({ backend, context, page }) => {
  await remember(context, { login_token: 'account-1', 'x-stream-id-jssdk': 'of yesterday' })
  backend.answer(ASK, call => customerOf(call).profile.name)
  const login = backend.hold(SILENT_LOGIN)
  await open(page, '/desk')
  await login.arrived
  await Promise.all([page.waitForResponse(/isEnable/), tap(page, 'Ask')])
  login.release()
  await expect(page.getByTestId('answer')).toHaveText('林小满')
  await expect(customer(page)).toHaveText('林小满')
  await expect(page).not.toHaveTitle('登录注册')
})

test('a service that refuses a valid login is not flooded', async ({ backend, context, page }) => {
  await asCustomer(context)
  const balance = 'GET /bsc-trade-web/giftCard/info'
  backend.answer(balance, () => {
    throw new Refusal('请先登录', 401)
  })
  await open(page, '/desk')
  await expect(customer(page)).toHaveText('林小满')
  await page.waitForLoadState('networkidle', { timeout: 5000 })
  expect(backend.requests.filter(({ call }) => call === balance).length).toBeLessThan(10)
})

for (const late of [SILENT_LOGIN, DETAIL])
  test(`a late reply to ${late} does not undo a sign-out`, async ({ backend, context, page }) => {
    await asCustomer(context)
    await open(page, '/desk')
    await expect(customer(page)).toHaveText('林小满')
    const held = backend.hold(late)
    await page.reload()
    await held.arrived
    await tap(page, 'Sign out')
    await expect(customer(page)).toHaveText('nobody')
    held.release()
    await page.waitForLoadState('networkidle')
    await expect(customer(page)).toHaveText('nobody')
    await expect(page).not.toHaveTitle('登录注册')
    expect(await stored(page, 'x-stream-id-jssdk')).toBeNull()
  })

test('a token in a link logs in once, also on the current tab', async ({ backend, context, page }) => {
  await asCustomer(context)
  backend.chain.sessions.set('his', 2).set('hers', 1)
  await open(page, '/deskTab?xStreamId=his')
  await tap(page, 'Follow the link')
  await expect(customer(page)).toHaveText('陈大川')
  await follow(page, '#/deskTab?x_stream_id=hers')
  await expect(customer(page)).toHaveText('林小满')

  await tap(page, 'Sign out')
  await expect(customer(page)).toHaveText('nobody')
  backend.chain.sessions.set('hers', 1)
  await tap(page, 'Follow the link')
  await expect(page.getByTestId('answer')).toHaveText('false')

  // a public page reports the invalid link and stays open
  await follow(page, '#/deskTab?x_stream_id=expired')
  await expect(page.getByRole('status')).toHaveText('链接中的登录信息已过期')
  await expect(page).toHaveTitle('Desk tab')
})

test('the saved state contains no tokens', async ({ backend, context, page }) => {
  await remember(context, { temp_token: 'temp-1' })
  await open(page, '/desk')
  await expect(customer(page)).toHaveText('林小满')
  backend.chain.sessions.set('secret', 1)
  await follow(page, '#/prodDetail/blue/1001?x_stream_id=secret')
  await expect(page).toHaveTitle('选择城市')
  const snapshot = await stored(page, 'STATE_SNAPSHOT')
  expect(snapshot).toContain('prodDetail')
  expect(snapshot).not.toMatch(/secret|account-1/)
  expect(await page.evaluate(() => sessionStorage.drafts)).not.toMatch(/secret|account-1/)
})

test('the app works when the storage is full', async ({ context, page }) => {
  await asCustomer(context)
  await context.addInitScript(() => {
    Storage.prototype.setItem = () => {
      throw new DOMException('full', 'QuotaExceededError')
    }
  })
  await open(page, '/desk')
  await expect(customer(page)).toHaveText('林小满')
})

for (const address of ['#/desk?x_stream_id=secret&step=1', '?x_stream_id=secret#/desk?step=1'])
  test(`the token in ${address} is removed from the address and passed to the page`, async ({
    backend,
    page,
  }) => {
    await page.goto(`/tests/pages/index.html${address}`)
    await expect(page.getByTestId('params')).toHaveText('{"x_stream_id":"secret","step":"1"}')
    expect(page.url()).not.toContain('secret')
    expect(backend.requests.map(({ headers }) => headers.referer).join()).not.toContain('secret')
  })
