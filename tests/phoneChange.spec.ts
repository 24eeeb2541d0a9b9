import type { Page } from '@playwright/test'
import { addGiftMoney } from '../backend/data/giftMoney'
import {
  button,
  codeBoxes,
  field,
  follow,
  loginBySms,
  NO_PICTURE,
  readNotice,
  sentTo,
  shown,
  solveCaptcha,
  twoColourPhoto,
} from './accountSteps'
import { asCustomer, expect, readToast, remember, tapTwice, test } from './fixtures'

test.beforeEach(({ page }) => page.clock.install())

const NEW_PHONE = '13912345678'

test('the customer changes the phone number and logs in with the new one', async ({
  backend,
  context,
  page,
}) => {
  await remember(context, { login_token: 'account-6' })
  await page.goto('/#/setting')
  await button(page, '账号安全').click()
  await expect(button(page, /修改手机号/)).toContainText('13800000006')
  // the number is changed on another phone
  backend.chain.customers.find(({ userId }) => userId === 6)!.profile.phone = '13800000096'
  await tapTwice(button(page, /修改手机号/))
  await page.getByRole('dialog', { name: '更换手机须知' }).getByLabel('关闭').click()
  await expect(page).toHaveTitle('账号安全')
  expect(sentTo(backend, 'phoneState')).toHaveLength(1)
  await button(page, /修改手机号/).click()
  await readNotice(page)

  await button(page, '下一步').click()
  await solveCaptcha(page)
  await expect(page.getByRole('status')).toContainText('至您138****0096的手机号中')
  await page.clock.fastForward(4100)
  await readToast(page, '验证码发送成功')
  await codeBoxes(page).fill('000000')
  await button(page, '下一步').click()
  await readToast(page, '验证码不正确，请重新输入')
  await expect(codeBoxes(page)).toHaveValue('')
  // the phone offers the code of the message when its first digit is typed already
  await codeBoxes(page).press('1')
  await page.keyboard.insertText('123456')
  await button(page, '下一步').click()

  await field(page, '输入手机号码').fill('13800000001')
  await button(page, '获取验证码').click()
  await expect(page.getByRole('dialog', { name: '新手机号已注册' })).toBeVisible()
  await page.keyboard.press('Escape')
  await field(page, '输入手机号码').fill(NEW_PHONE)
  await button(page, '获取验证码').click()
  await solveCaptcha(page)
  await readToast(page, '验证码发送成功')
  await codeBoxes(page).fill('123456')
  // the reply is lost, and the customer goes back while the app checks the result
  backend.loseReply('POST /bsc-support/user/changePhoneToNew')
  const question = backend.hold('GET /appointment_platform/user/user/detail')
  await tapTwice(button(page, '确认'))
  await question.arrived
  await page.goBack()
  await expect(page).toHaveURL(/bindPhone\/rebind$/)
  question.release()
  await readToast(page, '修改手机号成功')
  expect(sentTo(backend, 'changePhoneToNew')).toEqual([
    { code: '123456', oldPhone: '13800000096', newPhone: NEW_PHONE, type: 1 },
  ])

  // going back skips the first step, which would start another change
  await page.goBack()
  await expect(page).toHaveTitle('账号安全')
  await follow(page, '/bindPhone/rebind/stepThree')
  await button(page, '重新登录').click()
  await loginBySms(page, NEW_PHONE)
  await expect(page).toHaveTitle('首页')
  await follow(page, '/reservationData')
  await expect(button(page, /姓名/)).toContainText('宋晚')
  await button(page, /139\*{4}5678/).click()
  await expect(page.getByRole('dialog', { name: '每半年仅可修改一次' })).toContainText(
    /请您于\d{4}-\d\d-\d\d后/,
  )
})

test('the old number can be confirmed by password, until the page is reloaded', async ({
  backend,
  context,
  page,
}) => {
  await remember(context, { login_token: 'account-6' })
  await page.goto('/#/bindPhone/rebind')
  await expect(page.getByRole('dialog', { name: '更换手机须知' })).toBeFocused()
  await readNotice(page)
  await page.getByRole('tab', { name: '密码验证' }).click()
  await field(page, '请输入登录密码验证').fill('qinghe124')
  await button(page, '下一步').click()
  await readToast(page, '密码不正确')
  // a refusal without a message
  await page.route(/checkPhonePassword/, route => route.fulfill({ json: { success: true, msg: false } }), {
    times: 1,
  })
  await button(page, '下一步').click()
  await readToast(page, '输入的密码有误')
  await field(page, '请输入登录密码验证').fill('qinghe123')
  await button(page, '下一步').click()
  await field(page, '输入手机号码').fill(NEW_PHONE)
  // the SMS arrives, but the reply is lost
  backend.loseReply('POST /appointment_platform/user/notify/get_sms_by_gee_test_token')
  await button(page, '获取验证码').click()
  await solveCaptcha(page)
  await readToast(page, '网络不稳定，若已收到验证码请直接输入')
  backend.failOnce('POST /bsc-support/user/changePhoneToNew', { hangUp: true })
  await codeBoxes(page).fill('123456')
  await button(page, '确认').click()
  await readToast(page, '网络异常，请切换网络后重试～')
  await expect(codeBoxes(page)).toHaveValue('123456')
  expect(sentTo(backend, 'changePhoneToNew')).toMatchObject([{ type: 2 }])

  await page.reload()
  await expect(page).toHaveURL(/bindPhone\/rebind$/)
})

test('a later step does not open before the earlier ones are completed', async ({
  backend,
  context,
  page,
}) => {
  await asCustomer(context)
  await page.goto('/#/accountSecurity')
  await button(page, /修改手机号/).click()
  await expect(page.getByRole('dialog', { name: '订单未完成，暂不可更改' })).toBeVisible()
  // the link of an appeal contains both numbers but confirms neither
  await follow(page, '/bindPhone/appeal/result?no=SS20260002')
  await expect(page.getByText('审核不通过')).toBeVisible()
  await follow(page, '/bindPhone/appeal/result?no=unknown')
  await readToast(page, '没有找到这条申诉')
  await expect(shown(page)).toContainText('发送到的手机号中')

  backend.requests.length = 0
  for (const [later, first] of [
    ['/bindPhone/appeal/checkNewPhone', '/bindPhone/appeal'],
    ['/accountCancel/step1', '/accountCancel/phone'],
    ['/bindPhone/appeal/verifyCode', '/bindPhone/appeal'],
    ['/accountCancel/step2', '/accountCancel/phone'],
    ['/bindPhone/appeal/materials', '/bindPhone/appeal'],
    ['/bindPhone/rebind/stepTwo', '/bindPhone/rebind'],
  ]) {
    await follow(page, later)
    await expect(page).toHaveURL(`/#${first}`)
  }
  expect(backend.requests.filter(({ call }) => call.includes('/bsc-support/user/'))).toEqual([])
})

async function reachMaterials(page: Page, oldPhone: string) {
  await readNotice(page)
  await button(page, '开始申诉').click()
  await field(page, '请输入手机号码').fill(oldPhone)
  await button(page, '下一步').click()
  await expect(button(page, '获取验证码')).toBeVisible()
  await field(page, '请输入手机号码').fill(NEW_PHONE)
  await button(page, '获取验证码').click()
  await solveCaptcha(page)
  await readToast(page, '验证码发送成功')
  await codeBoxes(page).fill('123456')
  await button(page, '确认').click()
}

const slot = (page: Page, name: string) => shown(page).getByRole('group', { name })

async function upload(page: Page, name: string) {
  const stored = page.waitForResponse('/upload')
  await slot(page, name)
    .locator('input')
    .setInputFiles(await twoColourPhoto(page))
  const { url } = await (await stored).json()
  await expect(page.getByLabel('上传中')).toHaveCount(0)
  return `/pictures/upload/${url}`
}

test('an appeal with an order is refused, sent again and accepted', async ({ backend, context, page }) => {
  test.slow()
  await page.goto('/#/bindPhone/appeal')
  await shown(page).getByLabel('关闭').click()
  await button(page, '开始申诉').click()
  await reachMaterials(page, '13800000005')

  await field(page, '请输入门店名称').fill('湖畔家庭店')
  await field(page, '请输入姓名').fill('顾一一')
  await button(page, '确认提交').click()
  await readToast(page, '请上传3条订单信息用于审核')
  await field(page, '请选择人数').click()
  await button(page, '确定').click()
  await button(page, '查看案例').first().click()
  await button(page, '我知道了').click()

  await slot(page, '手持照片').locator('input').setInputFiles(NO_PICTURE)
  await readToast(page, '上传失败')
  await upload(page, '手持照片')
  const kept = await upload(page, '手持照片')
  await slot(page, '手持照片').getByRole('button', { name: '删除' }).nth(1).click()

  // the connection breaks during the upload
  const uploading = new Promise<() => Promise<void>>(arrive => {
    void page.route('/upload', route => arrive(() => route.abort()), { times: 1 })
  })
  await slot(page, '支付凭证')
    .locator('input')
    .setInputFiles(await twoColourPhoto(page))
  const breakOff = await uploading
  await button(page, '确认提交').click()
  await readToast(page, '正在上传，请稍后提交～')
  await breakOff()
  await readToast(page, '上传失败')
  await slot(page, '支付凭证').getByRole('button', { name: '点击重试' }).click()
  await expect(slot(page, '支付凭证').getByRole('button', { name: /重/ })).toHaveText(['重新上传'])

  backend.failOnce('POST /bsc-support/user/createAccountAudit', { hangUp: true })
  await button(page, '确认提交').click()
  await readToast(page, '网络异常，请切换网络后重试～')
  await tapTwice(button(page, '确认提交'))
  await expect(shown(page)).toContainText('发送到139****5678的手机号中')
  expect(sentTo(backend, 'createAccountAudit')).toHaveLength(2)
  expect(backend.chain.appeals[0].reviewMaterial).toMatchObject({
    productName: '',
    peopleNum: 1,
    handPhotoList: [kept],
  })
  // the confirmation is used up, so going back skips the steps that need it
  await page.goBack()
  await expect(field(page, '请输入手机号码')).toHaveValue('13800000005')
  await page.goBack()
  await expect(button(page, '开始申诉')).toBeVisible()

  const desk = await context.newPage()
  await desk.goto('/back-office/')
  const row = desk.getByRole('row').filter({ hasText: NEW_PHONE }).first()
  await expect(row).toContainText('湖畔家庭店')
  const widths = () =>
    row.getByRole('img').evaluateAll((all: HTMLImageElement[]) => all.map(one => one.naturalWidth))
  await expect.poll(widths).toEqual([800, 800])
  await row.getByRole('textbox').fill('照片看不清')
  await row.getByRole('button', { name: 'Refuse' }).click()
  await page.goto((await row.getByRole('link').getAttribute('href'))!)
  await expect(shown(page)).toContainText('照片看不清')

  await button(page, '重新提交').click()
  await reachMaterials(page, '13800000005')
  await expect(field(page, '请输入门店名称')).toHaveValue('湖畔家庭店')
  await upload(page, '手持照片')
  await upload(page, '支付凭证')
  await button(page, '确认提交').click()
  await readToast(page, '提交成功')
  await desk.reload()
  await row.getByRole('button', { name: 'Pass' }).click()
  await expect(row).toContainText('审核通过')
  await page.goto((await row.getByRole('link').getAttribute('href'))!)
  await expect(button(page, '立即登录')).toBeVisible()
  expect(backend.chain.customers.find(({ profile }) => profile.phone === NEW_PHONE)?.profile.name).toBe(
    '顾一一',
  )
})

test("an appeal is not filled with the data of another account's appeal", async ({ backend, page }) => {
  const dachuan = backend.chain.customers.find(({ profile }) => profile.name === '陈大川')!
  addGiftMoney(dachuan, { own: 50 })
  await page.goto('/#/bindPhone/appeal/result?no=SS20260002')
  await button(page, '重新提交').click()
  await reachMaterials(page, '13800000002')
  const assets = shown(page).getByRole('textbox')
  await expect(assets).toHaveValue('')

  await upload(page, '运营商证明')
  const choosing = page.waitForEvent('filechooser')
  await button(page, '重新上传').click()
  await choosing
  const cancelOrOpenProof = await upload(page, '运营商证明')
  await assets.fill('有一张礼品卡，余额五十元')
  await button(page, '确认提交').click()
  await readToast(page, '提交成功')
  expect(backend.chain.appeals[0].reviewMaterial).toEqual({
    cancelOrOpenProof,
    sideInfo: '有一张礼品卡，余额五十元',
  })
})
