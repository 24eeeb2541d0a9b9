import type { Page } from '@playwright/test'
import { orderBy } from '../backend/data/orderSeed'
import type { Backend } from '../backend/server'
import { button, field, follow, sentTo, shown } from './accountSteps'
import { asCustomer, expect, HANGZHOU, pullDown, remember, tapTwice, test } from './fixtures'
import { loseConnection } from './members'

const CALLS = '/appointment_platform/user/invoice'
const NOTICE_READ = { login_token: 'account-1', storageCity: HANGZHOU, invoiceDialogShow: 'true' }

const toast = (page: Page, text: string) =>
  expect(page.getByRole('status').filter({ hasText: text })).toBeVisible()
const tab = (page: Page, name: string) => page.getByRole('tab', { name }).click()
const answer = (page: Page, question: string) =>
  page.getByRole('dialog').filter({ hasText: question }).getByRole('button', { name: '确认' }).click()
const cardOf = (page: Page, backend: Backend) => (label: string) =>
  shown(page).getByRole('article', { name: orderBy(backend.chain, label).orderNo })

/** Goes back from a form with words in it. */
async function leaveForm(page: Page) {
  await page.goBack()
  await page.getByRole('dialog').getByRole('button', { name: '离开' }).click()
}

async function chooseStore(page: Page, name: string) {
  await button(page, /选择可开票订单门店|更换/).click()
  await page.getByRole('radio', { name }).click()
  await button(page, '确 认').click()
}

test('a customer requests an invoice for two orders and opens it', async ({ backend, context, page }) => {
  const card = cardOf(page, backend)
  await asCustomer(context)
  await page.goto('/#/invoiceTabs')
  await answer(page, '发票管理办法')

  await card('retouching').click()
  await card('today').click()
  await toast(page, '不同门店的订单不能同时开票哦')
  await button(page, '下一步').click()
  await answer(page, '开具纸质发票')

  // orders of the previous store must not appear below the new name
  loseConnection(backend, `GET ${CALLS}/list`)
  await chooseStore(page, '滨江店')
  await expect(button(page, '重新加载')).toBeVisible()
  await expect(card('retouching')).toBeHidden()
  await button(page, '重新加载').click()
  await card('today').click()
  await card('paid by both').click()
  await expect(card('paid by gift card')).toBeHidden()
  await expect(shown(page).getByText(/^共\s*358\s*元$/)).toBeVisible()
  await expect(card('complete')).toContainText('正在发起重拍')
  await expect(card('today')).not.toContainText('温馨提示')
  await tapTwice(button(page, '下一步'))

  await expect(field(page, '请填写企业名称')).toHaveValue('杭州青石巷设计有限公司')
  await button(page, '清空').click()
  await page.getByRole('option', { name: '杭州青石巷设计有限公司' }).tap()
  // as phones fill it in, which look for a field with this purpose
  await shown(page).locator('[autocomplete=tel]').fill('+86 138 0000 0001')
  // the usual company is corrected on another phone
  const title = backend.chain.invoices.titles.find(({ isDefault }) => isDefault)!
  Object.assign(title, { invoiceTitleName: '杭州青石巷空间设计有限公司', taxNum: '91330100MA2QH3001X' })
  await button(page, '提交').click()
  await toast(page, '抬头信息有更新，请确认后再提交')
  await expect(field(page, '请填写企业名称')).toHaveValue(title.invoiceTitleName)
  await expect(field(page, '请填写15-20位税号')).toHaveValue(title.taxNum)
  await field(page, '请填写企业名称').fill('杭州新叶文具店')
  await field(page, '请填写15-20位税号').fill('91330100MA2QH2001X ')
  backend.failOnce(`POST ${CALLS}/create_simple`, { message: '稍后再试' })
  await button(page, '提交').click()
  await toast(page, '稍后再试')
  await field(page, '请填写企业名称').fill('云杉岭')
  await expect(page.getByRole('option')).toHaveCount(3)
  // the keyboard opens
  await page.setViewportSize({ width: 375, height: 380 })
  await expect(page.getByRole('option').last()).toBeInViewport({ ratio: 1 })
  await page.getByRole('option', { name: '杭州云杉岭科技有限公司' }).tap()
  await expect(field(page, '请填写15-20位税号')).toHaveValue('91330100MA2QH1001X')
  // the list of saved titles is not needed
  backend.failOnce(`GET ${CALLS}_title/list`)
  backend.loseReply(`POST ${CALLS}/create_simple`)
  await tapTwice(button(page, '提交'))
  await toast(page, '开票成功')

  await expect(card('complete')).toBeVisible()
  await expect(card('today')).toBeHidden()
  await expect(card('paid by both')).toBeHidden()
  expect(sentTo(backend, 'create_simple')).toMatchObject([
    // without details of her usual company, which the form was filled with
    { name: '杭州新叶文具店', taxnum: '91330100MA2QH2001X', telephone: '', address: '', account: '' },
    { name: '杭州云杉岭科技有限公司', phone: '13800000001' },
  ])

  backend.chain.invoices.issued[0].readyAt = 0
  await tab(page, '开票历史')
  await expect(card('today')).toContainText(/开具完成.*358元/s)
  await card('today').click()
  await button(page, '查看').click()
  const hint = page.getByText('长按保存图片')
  await expect(hint).toBeVisible()
  await expect(page.getByRole('dialog').locator('img')).toHaveJSProperty('naturalWidth', 1200)
  await button(page, '关闭').click({ trial: true })
  // reaches the picture below
  await hint.tap({ force: true })

  await card('not rated, viewed online').click()
  await card('not rated, viewed online').getByRole('button', { name: '查看' }).click()
  const pdf = await page.request.get((await page.getByTitle('发票', { exact: true }).getAttribute('src'))!)
  expect(pdf.headers()['content-type']).toBe('application/pdf')
  await page.goBack()

  await tab(page, '抬头管理')
  await expect(button(page, /杭州云杉岭科技有限公司/)).toBeVisible()
})

test('a customer adds a title as the default, changes it and deletes it', async ({
  backend,
  context,
  page,
}) => {
  await remember(context, NOTICE_READ)
  await page.goto('/#/invoiceTabs')
  loseConnection(backend, `GET ${CALLS}_title/list`)
  await tab(page, '抬头管理')
  await button(page, '重新加载').click()
  await expect(button(page, /青石巷.*默认/)).toBeVisible()

  await button(page, '添加发票抬头').click()
  await field(page, '请填写企业名称').fill('榕荫下')
  await page.getByRole('option').click()
  // as companies write them in messages
  await page.getByLabel('注册电话').fill('0571-88880000 ')
  await page.getByLabel('银行账号').fill('3301 0401 6000 1234 567')
  await page.getByRole('checkbox', { name: /设置为默认抬头/ }).check()
  await tapTwice(button(page, '提交'))
  await answer(page, '已经存在默认抬头')
  await toast(page, '添加成功')
  await expect(button(page, /默认/)).toHaveText([/榕荫下/])

  await button(page, /榕荫下/).click()
  await expect(button(page, '提交')).toBeDisabled()
  await field(page, '请填写企业名称').fill('杭州半亩塘茶业有限公司')
  await button(page, '提交').click()
  await toast(page, '修改失败，发票抬头已存在')
  await field(page, '请填写企业名称').fill(' 榕荫下分店 ')
  const taxNum = '91330100MA2QH3002X'
  backend.chain.invoices.titles.find(({ isDefault }) => isDefault)!.taxNum = taxNum
  await button(page, '提交').click()
  await toast(page, '抬头信息有更新，请确认后再提交')
  backend.loseReply(`POST ${CALLS}_title/update`)
  await button(page, '提交').click()
  await toast(page, '编辑成功')

  await button(page, /榕荫下分店/).click()
  backend.loseReply(`POST ${CALLS}_title/delete`)
  await tapTwice(button(page, '删除'))
  await answer(page, '您确定要删除')
  await toast(page, '删除成功')
  await expect(button(page, /青石巷/)).toBeVisible()
  await expect(button(page, /榕荫下/)).toBeHidden()
  expect(sentTo(backend, 'invoice_title/create')).toMatchObject([
    { registerPhone: '0571-88880000', bankAccountNo: '3301040160001234567' },
  ])
  expect(sentTo(backend, 'invoice_title/update')).toMatchObject([{ invoiceTitleName: '榕荫下分店', taxNum }])
  expect(sentTo(backend, 'invoice_title/delete')).toHaveLength(1)

  await follow(page, '/editInvoiceTitle/company/999')
  await toast(page, '没有找到这个发票抬头')
  await expect(button(page, '重新加载')).toBeVisible()
  await expect(button(page, '提交')).toBeHidden()
})

test('the selection survives a reload, and an invalid address does nothing', async ({
  backend,
  context,
  page,
}) => {
  const order = cardOf(page, backend)('invoice needs an e-mail address')
  await remember(context, NOTICE_READ)
  await page.goto('/#/invoiceTabs')
  await order.click()
  await button(page, '下一步').click()
  await expect(page).toHaveURL(/invoiceForm\/79$/)

  // the address of an earlier selection
  await follow(page, '/invoiceForm/10')
  await expect(shown(page).getByText('¥10', { exact: true })).toBeVisible()
  await field(page, '电子发票将通过邮件发送').fill('lin@mail.example ')
  await button(page, '提交').click()
  await toast(page, '所选订单已变更')
  await leaveForm(page)
  await expect(page).toHaveURL(/invoiceForm\/79$/)

  await page.reload()
  await expect(field(page, '请填写企业名称')).not.toBeEmpty()
  await expect(shown(page).getByText('¥79')).toBeVisible()
  await field(page, '电子发票将通过短信发送').fill('13800000001')
  await expect(button(page, '提交')).toBeDisabled()

  // the phone closes the app while the customer copies the tax number from another one
  await field(page, '请填写企业名称').fill('杭州新叶文具店')
  await page.reload()
  await expect(field(page, '电子发票将通过短信发送')).toHaveValue('13800000001')
  await expect(field(page, '请填写企业名称')).toHaveValue('杭州新叶文具店')
  await leaveForm(page)
  await expect(order.getByRole('checkbox')).toBeChecked()
  await button(page, '下一步').click()
  await expect(field(page, '请填写企业名称')).toHaveValue('杭州青石巷设计有限公司')
  await expect(field(page, '电子发票将通过短信发送')).toBeEmpty()
  await page.goBack()

  // invoiced elsewhere meanwhile: a refresh removes it from the list and the selection
  orderBy(backend.chain, 'invoice needs an e-mail address').invoiceId = 99
  await pullDown(page)
  await expect(order).toBeHidden()
  await expect(button(page, '下一步')).toBeDisabled()

  await follow(page, '/invoiceForm/much')
  await field(page, '电子发票将通过邮件发送').fill('lin@mail.example')
  await button(page, '提交').click()
  await toast(page, '请先选择要开票的订单')
  expect(sentTo(backend, 'create_simple')).toEqual([])

  await follow(page, `/invoicePreview/${encodeURIComponent('javascript:alert(1)')}/0`)
  await toast(page, '暂时无法查看')
  expect(await page.locator('iframe').count()).toBe(0)
  await expect(page).toHaveURL(/invoiceForm\/much$/)
})
