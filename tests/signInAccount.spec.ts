import { button, sentTo } from './accountSteps'
import { asCustomer, expect, readToast, tapTwice, test } from './fixtures'

test.beforeEach(({ page }) => page.clock.install())

test('signing out needs the back end, and keeps the chosen city', async ({ backend, context, page }) => {
  await asCustomer(context)
  await page.goto('/#/setting')
  const leave = page.getByRole('button', { name: '退出登录' })
  await expect(leave).toBeVisible()
  for (const gateway of ['gateway-1', 'gateway-2'] as const) backend.breakGateway(gateway)
  await leave.click()
  await readToast(page, '网络异常，请切换网络后重试～')
  for (const gateway of ['gateway-1', 'gateway-2'] as const) backend.mendGateway(gateway)

  await tapTwice(button(page, '退出登录'))
  await readToast(page, '退出成功')
  expect(sentTo(backend, 'logout_by_token')).toHaveLength(1)
  await expect(page).toHaveTitle('首页')
  await page.evaluate(() => (location.hash = '#/setting'))
  await expect(page).toHaveTitle('登录注册')
  expect(await page.evaluate(() => localStorage.getItem('storageCity'))).toContain('杭州')
})

test('a forgotten password can be reset with an SMS code', async ({ backend, page }) => {
  await page.goto('/#/login')
  await page.getByRole('button', { name: '忘记密码' }).click()
  await expect(page).toHaveTitle('找回密码')
  const form = page.locator('section:not([inert])')
  const submit = form.getByRole('button', { name: '确定' })
  const sendCode = form.getByRole('button', { name: '获取验证码' })

  await sendCode.click()
  await readToast(page, '请填写正确的手机号码')
  await form.getByPlaceholder('请输入手机号码').fill('13800000001')
  await sendCode.click()
  await page.getByRole('button', { name: '点击完成验证' }).click()
  await expect(form.getByRole('button', { name: /\d+s后重新获取/ })).toBeDisabled()

  await form.getByPlaceholder('请输入短信验证码').fill('123456')
  await form.getByPlaceholder('请输入新密码').fill('新的密码新的')
  await page.clock.fastForward(2000)
  await submit.click()
  await readToast(page, '密码只能输入数字、英文和英文字符')
  await form.getByPlaceholder('请输入新密码').fill('qinghe~456')
  await submit.click()
  await readToast(page, '设置成功')
  await expect(page).toHaveTitle('登录')
  expect(backend.chain.customers[0].password).toBe('qinghe~456')
})

test('a first password must be entered twice', async ({ backend, context, page }) => {
  await asCustomer(context)
  await page.goto('/#/setPassword')
  const submit = page.getByRole('button', { name: '确定' })
  const [first, second] = ['请输入新密码', '请确认新密码'].map(text => page.getByPlaceholder(text))
  await first.fill('qinghe')
  await second.fill('qinghf')
  await second.blur()
  await readToast(page, '两次密码输入不一致')
  await expect(submit).toBeDisabled()
  await second.fill('qinghe')

  backend.failOnce('POST /appointment_platform/user/user/change_password_direct', { message: '密码太简单' })
  await submit.click()
  await readToast(page, '密码太简单')
  await submit.click()
  await expect(page).toHaveTitle('首页')
})

test('the agreements can be read on the login page', async ({ page }) => {
  await page.goto('/#/welcome')
  await page.getByPlaceholder('请输入手机号码').fill('13800000001')
  await page.getByRole('button', { name: '《青禾映隐私政策》' }).click()
  await expect(page).toHaveTitle('青禾映隐私政策')
  await expect(page.getByRole('heading', { name: '第三方信息共享清单' })).toBeVisible()
  await page.goBack()
  await expect(page.getByPlaceholder('请输入手机号码')).toHaveValue('13800000001')

  await page.goto('/#/communityProtocol?v=2')
  await expect(page.getByText('发布日期：2022年12月25日')).toBeVisible()
})
