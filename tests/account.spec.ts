import type { Page } from '@playwright/test'
import {
  button,
  codeBoxes,
  field,
  follow,
  loginBySms,
  NO_PICTURE,
  sentTo,
  shown,
  solveCaptcha,
  twoColourPhoto,
} from './accountSteps'
import { asCustomer, expect, openRestored, readToast, remember, tapTwice, test } from './fixtures'

test.beforeEach(({ page }) => page.clock.install())

/** Selects these entries in the picker of a row. */
async function pick(page: Page, row: RegExp, ...entries: string[]) {
  await button(page, row).click()
  for (const name of entries)
    await page.getByRole('dialog').getByRole('button', { name, exact: true }).dispatchEvent('click')
  await button(page, '确定').click()
  await expect(button(page, '确定')).toHaveCount(0)
}

test('the customer edits all personal data, and it is saved', async ({ backend, context, page }) => {
  await remember(context, { login_token: 'account-2' })
  await page.goto('/#/reservationData?from=user')
  await expect(button(page, /生日/)).toContainText('记得完善生日信息哦～')

  await button(page, /姓名/).click()
  await field(page, '请输入').fill('大川😀')
  await field(page, '请输入').blur()
  await readToast(page, '不能输入表情哦~')
  await expect(button(page, '保存')).toBeDisabled()
  await field(page, '请输入').fill('陈小川')
  for (const [failure, text] of [
    [{ hangUp: true }, '抱歉，系统繁忙！'],
    [{ message: '昵称中有敏感词' }, '昵称中有敏感词'],
  ] as const) {
    backend.failOnce('POST /appointment_platform/user/user/edit_info', failure)
    await button(page, '保存').click()
    await readToast(page, text)
  }
  await tapTwice(button(page, '保存'))
  await button(page, /邮箱/).click()
  expect(sentTo(backend, 'edit_info')).toEqual(Array(3).fill({ name: '陈小川' }))
  // phones write a blank after an address that they suggest
  await field(page, '请输入').fill('chuan@example.com ')
  await button(page, '保存').click()

  await pick(page, /生日/, '1990')
  await expect(page.getByRole('dialog')).toContainText('是否为：1990-')
  // it can only be changed once, so a lost reply must not ask for another try
  backend.loseReply('POST /appointment_platform/user/user/edit_info')
  await button(page, '确认').click()
  await expect(button(page, /生日/)).toContainText('1990-')
  await pick(page, /性别/, '女士')

  await button(page, /我的职业/).click()
  await pick(page, /^行业/)
  await pick(page, /^职业/)
  await pick(page, /所在城市/, '浙江省', '宁波市')
  await pick(page, /^行业/, '医疗')
  await expect(button(page, '保存')).toBeDisabled()
  await pick(page, /^职业/, '护士')
  await button(page, '保存').click()

  await button(page, /产品偏好/).click()
  await page.getByRole('checkbox', { name: '证件照' }).check()
  await shown(page).getByLabel('关闭').click()
  await button(page, /产品偏好/).click()
  await button(page, '确定').click()
  await readToast(page, '至少选择一个产品偏好哦')
  for (const name of ['写真', '形象照']) await page.getByRole('checkbox', { name }).check()
  await button(page, '确定').click()
  await button(page, /主要用途/).click()
  await page.getByRole('checkbox', { name: '签证' }).check()
  await page.getByRole('dialog', { name: '主要用途' }).getByRole('button', { name: '确定' }).click()
  await page.getByRole('checkbox', { name: '会员推送' }).uncheck()
  await expect
    .poll(() => sentTo(backend, 'edit_tag').slice(1))
    .toEqual([{ purpose: [{ purposeId: 4, name: '签证', checked: true }] }, { enablePush: false }])

  // without the snapshot, the data come from the back end
  await page.addInitScript(() => localStorage.removeItem('STATE_SNAPSHOT'))
  await page.reload()
  for (const text of [
    '陈小川',
    /1990-\d\d-\d\d\(只有一次修改机会哦\)/,
    '女士',
    '护士',
    'chuan@example.com',
    '形象照,写真',
    '签证',
  ])
    await expect(shown(page)).toContainText(text)
  await expect(page.getByRole('checkbox', { name: '会员推送' })).not.toBeChecked()
  await button(page, /我的职业/).click()
  await expect(button(page, /所在城市/)).toContainText('浙江省宁波市')
  expect(sentTo(backend, 'edit_info').at(-1)).toEqual({ industryId: 3, positionId: 302, cityId: 330200000 })
})

test('the avatar is the selected part of a photo', async ({ backend, context, page }) => {
  await asCustomer(context)
  await page.goto('/#/reservationData')
  await expect(button(page, /姓名/)).toBeVisible()
  // ignores the file dialog
  page.on('filechooser', () => {})
  await follow(page, '/reservationData/crop?userId=7&destWidth=120&rectWidth=9000&fileType=exe')
  await button(page, '确定').click()
  await readToast(page, '请先选择图片再裁剪')

  async function choose(file: typeof NO_PICTURE) {
    const chooser = page.waitForEvent('filechooser')
    await button(page, '选择图片').click()
    await (await chooser).setFiles(file)
  }
  await choose(NO_PICTURE)
  await readToast(page, '上传失败')
  await choose(await twoColourPhoto(page))
  await page.getByRole('group', { name: '裁剪框' }).hover()
  await page.mouse.down()
  await page.mouse.move(10, 300, { steps: 3 })
  await page.mouse.up()

  await page.route('/upload', route => route.fulfill({ json: {} }), { times: 1 })
  await button(page, '确定').click()
  await readToast(page, '上传失败')
  // an upload that stands still
  const stuck = page.waitForRequest('/upload')
  await page.route('/upload', () => {}, { times: 1 })
  await button(page, '确定').click()
  await stuck
  await page.clock.runFor(60_000)
  await readToast(page, '上传失败')
  const sending = page.waitForRequest('/upload')
  await tapTwice(button(page, '确定'))
  expect(Object.keys((await sending).headers()).filter(name => /stream|app-key/.test(name))).toEqual([])

  const avatar = page.getByRole('img', { name: '我的头像' })
  await expect(avatar).toHaveAttribute('src', /\/upload\/1_\d+h5/)
  const seen = await avatar.evaluate(async (image: HTMLImageElement) => {
    await image.decode()
    const pen = document.createElement('canvas').getContext('2d')!
    pen.drawImage(image, 0, 0)
    const [red, , blue] = pen.getImageData(10, 60, 1, 1).data
    return { size: [image.naturalWidth, image.naturalHeight], isLeftBlue: blue > 200 && red < 50 }
  })
  expect(seen).toEqual({ size: [120, 120], isLeftBlue: true })
  expect([...backend.chain.uploads.files.values()].map(({ type }) => type)).toEqual(['image/jpeg'])
})

test('after a password change, only the new password works', async ({ backend, context, page }) => {
  await asCustomer(context)
  await page.goto('/#/accountSecurity')
  await button(page, '修改密码').click()
  await field(page, '旧密码').fill('qinghe124')
  for (const name of ['新密码', '确定新密码']) await field(page, name).fill('qinghe~456')
  await button(page, '确定修改').click()
  await button(page, '确定').click()
  await readToast(page, '原密码不正确')
  await field(page, '旧密码').fill('qinghe123')
  await button(page, '确定修改').click()
  // the reply is lost, so the app checks whether the password was changed
  backend.loseReply('POST /appointment_platform/user/user/change_user_password')
  await tapTwice(button(page, '确定'))
  await expect(page.getByRole('status')).toHaveText('修改成功，请重新登录')
  await page.goBack()
  await page.clock.fastForward(4000)
  await expect(page).toHaveTitle('登录注册')
  expect(sentTo(backend, 'change_user_password')).toHaveLength(2)

  await follow(page, '/login')
  await expect(page).toHaveTitle('登录')
  await field(page, '请输入手机号码').fill('13800000001')
  await shown(page).getByRole('checkbox').check()
  for (const [password, answer] of [
    ['qinghe123', '手机号码或密码不正确'],
    ['qinghe~456', '登录成功'],
  ]) {
    await shown(page).getByPlaceholder(/密码/).fill(password)
    await page.keyboard.press('Enter')
    await solveCaptcha(page)
    await readToast(page, answer)
  }
})

async function cancelAccount(page: Page) {
  await page.goto('/#/accountSecurity')
  await button(page, '注销账号').click()
  await button(page, '获取验证码').click()
  await solveCaptcha(page)
  await readToast(page, '已发送')
  await codeBoxes(page).fill('123456')
  await button(page, '下一步').click()
  await readToast(page, '登录成功')
  await button(page, '《账号注销协议》').click()
  await expect(page.getByRole('heading', { name: '《青禾映账号注销须知》' })).toBeVisible()
  await page.goBack()
  await button(page, '下一步').click()
  await readToast(page, '请阅读并同意《账号注销协议》')
  await shown(page).getByRole('checkbox').check()
  await button(page, '下一步').click()
  await tapTwice(button(page, '确认注销'))
}

test('cancelling the account removes all data from the phone, even when the reply is lost', async ({
  backend,
  context,
  page,
}) => {
  await remember(context, { login_token: 'account-23', storageCity: { code: '330100000', name: '杭州' } })
  backend.loseReply('POST /bsc-support/user/deleteAccount')
  backend.failOnce('POST /user_auth/logout_by_token', { hangUp: true })
  await cancelAccount(page)
  await readToast(page, '注销成功')
  await expect(page).toHaveTitle('首页')
  expect(sentTo(backend, 'deleteAccount')).toHaveLength(1)

  const stored = await page.evaluate(() => {
    dispatchEvent(new Event('pagehide'))
    return JSON.stringify(localStorage)
  })
  expect(stored).not.toMatch(/唐果|13800000023|-23\b|x-stream-id|login_token|_sms|owner|形象照立减券/)

  await follow(page, '/setting')
  await loginBySms(page, '13800000023')
  expect(backend.chain.customers.at(-1)?.userId).toBeGreaterThan(23)
})

test('no account is cancelled when the phone number now belongs to another one', async ({
  backend,
  context,
  page,
}) => {
  await asCustomer(context)
  await page.goto('/#/accountSecurity')
  await expect(button(page, /修改手机号/)).toContainText('13800000001')
  const [hers, his] = backend.chain.customers
  // the number is changed on another phone
  hers.profile.phone = '13900000001'
  await button(page, '注销账号').click()
  await expect(field(page, '请输入手机号码')).toHaveValue('13900000001')
  await button(page, '获取验证码').click()
  await solveCaptcha(page)
  await readToast(page, '已发送')
  Object.assign(his.profile, { phone: hers.profile.phone })
  hers.profile.phone = '13900000009'
  await codeBoxes(page).fill('123456')
  await button(page, '下一步').click()
  await page
    .getByRole('dialog', { name: '没有注销任何账号' })
    .getByRole('button', { name: '我知道了' })
    .click()
  await expect(page).toHaveTitle('首页')
  await follow(page, '/accountCancel/step1')
  await expect(page).toHaveURL(/accountCancel\/phone$/)
})

test('a refused cancellation shows the reason', async ({ backend, context, page }) => {
  await asCustomer(context)
  backend.failOnce('POST /bsc-support/user/deleteAccount', { message: '今日注销人数已满' })
  await cancelAccount(page)
  await readToast(page, '今日注销人数已满')
  await button(page, '确认注销').click()
  await expect(page.getByRole('dialog', { name: '温馨提示' })).toContainText('您还有未完成的订单')
  await page.getByRole('button', { name: '我知道了' }).click()
  await page.reload()
  await expect(page).toHaveURL(/accountCancel\/phone$/)
})

test("a company's link binds the account and gives the chosen coupon", async ({ backend, page }) => {
  await page.goto('/#/companyCenter/bind?bind_type=email&order_num=QHC20260001')
  await loginBySms(page, '13800000002')
  const address = 'chuan.chen@shanghai-motors.example.cn'
  await field(page, '邮箱地址').pressSequentially(address)
  await expect(field(page, '邮箱地址')).toHaveValue(address)
  await button(page, '获取验证码').click()
  await readToast(page, '验证码已发送至您的邮箱')
  await expect(button(page, /^\d+s$/)).toBeEnabled()
  await field(page, '请输入验证码').fill('123456')
  backend.loseReply('POST /business/customer/account/check_code')
  await button(page, '绑定').click()
  await readToast(page, '绑定成功')

  const choice = page.getByRole('heading', { name: '以下卡券3选1' })
  await expect(choice).toBeVisible()
  await page.reload()
  await expect(choice).toBeVisible()
  await page.getByRole('radio', { name: /周年庆全家福券/ }).check()
  await button(page, '确定').click()
  await expect(page.getByRole('dialog')).toContainText('确定选择全家福200元立减券')
  await tapTwice(button(page, '确认'))
  await readToast(page, '领取成功！')
  const announcement = page.getByRole('dialog', { name: '获得1张企业优惠券' })
  await expect(announcement).toContainText('¥200')
  await announcement.getByRole('button', { name: '确定' }).click()
  await follow(page, '/coupon')
  await expect(page.getByRole('article', { name: '周年庆全家福券' })).toContainText('200元')
  expect(sentTo(backend, 'preferential/receive')).toMatchObject([
    { items: [{ create_log_id: 7103, bindId: null, spuIds: [3001, 3002] }] },
  ])

  // a second visit needs no code and gives no second benefit
  await follow(page, '/companyCenter/bind?bind_type=email&order_num=QHC20260001')
  await readToast(page, '绑定成功')
  await expect(page.getByRole('radio')).toHaveCount(3)
  await button(page, '确定').click()
  await button(page, '确认').click()
  await readToast(page, '您已经领取过了')

  // from there, the way to the announcement loads the app anew
  await openRestored(page, '/companyCenter/bind?bind_type=phone&order_num=QHC20260002&bg=vazarir')
  await field(page, '手机号码').fill('+86 138 0000 0002')
  await button(page, '获取验证码').click()
  await solveCaptcha(page)
  await readToast(page, '验证码发送成功')
  await field(page, '请输入验证码').fill('123456')
  // the code is used up, but the benefits are not claimed yet
  backend.failOnce('POST /business/customer/preferential/receive', { hangUp: true })
  await button(page, '绑定').click()
  await readToast(page, '网络异常，请切换网络后重试～')
  await button(page, '绑定').click()
  await readToast(page, '绑定成功')
  await expect(page.getByRole('dialog', { name: '获得3张企业优惠券' })).toBeVisible()
  const { coupons } = backend.chain.customers.find(({ profile }) => profile.name === '陈大川')!
  expect(coupons.map(({ couponId }) => couponId).sort()).toEqual([7103, 7111, 7112, 7113])
})

test('a late reply does not reset the switch for recommendations', async ({ backend, context, page }) => {
  await asCustomer(context)
  const first = backend.hold('GET /bsc-ab-split/ab-split/privacy/user/individuation/getStatus')
  await page.goto('/#/privacySetting')
  await first.arrived
  const toggle = page.getByRole('switch', { name: '个性化推荐' })
  await toggle.click()
  await expect.poll(() => sentTo(backend, 'setStatus')).toEqual([{ status: false }])
  const answered = page.waitForEvent('requestfinished', request => request.url().includes('getStatus'))
  first.release()
  await answered
  await page.clock.runFor(100)
  await expect(toggle).not.toBeChecked()
  await page.reload()
  await expect(toggle).not.toBeChecked()
})

test('the licences load in batches of ten', async ({ page }) => {
  await page.goto('/#/qualification')
  await button(page, /查看更多/).click()
  const licences = shown(page).getByRole('img', { name: /营业执照 \d+/ })
  await expect(licences).toHaveCount(10)
  await shown(page).getByText('本件仅用于展示').scrollIntoViewIfNeeded()
  await expect(licences).toHaveCount(20)
})
