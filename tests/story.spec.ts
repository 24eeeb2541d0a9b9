import { readFileSync } from 'node:fs'
import type { Page } from '@playwright/test'
import sharp from 'sharp'
import { button, field, shown } from './accountSteps'
import { MONDAY, takeSlot } from './checkout'
import { expect, test } from './fixtures'
import { chooseFromMenu } from './orderCards'
import { openShareSheet } from './photoSteps'
import { HER_PHONE, herOrder, PAID, seeAccount, seeOrder, signUpBookAndPay } from './storySteps'

// Runs the production build with the real clock. It only uses what the pages show.
test.use({ app: 'dist-stand-in', actionTimeout: 20_000 })

/** Removes functions that the oldest supported web views lack. */
function removeNewFunctions() {
  const newer: [object, string][] = [
    [window, 'structuredClone reportError requestIdleCallback'],
    [Array, 'fromAsync'],
    [Array.prototype, 'at findLast findLastIndex toReversed toSorted toSpliced with'],
    [String.prototype, 'at'],
    [Object, 'hasOwn groupBy'],
    [Map, 'groupBy'],
    [Set.prototype, 'union difference intersection isSubsetOf'],
    [Promise, 'withResolvers try'],
    [AbortSignal, 'any timeout'],
    [URL, 'canParse parse'],
    [HTMLElement.prototype, 'inert'],
  ]
  for (const [host, names] of newer) for (const name of names.split(' ')) Reflect.deleteProperty(host, name)
}

/** Sends the page with its Content-Security-Policy, as a real server does. What that blocks counts as an error. */
async function applyPolicy(page: Page) {
  const [, policy] = readFileSync('dist-stand-in/policy.conf', 'utf8').match(/"(.+)"/)!
  await page.route('/', async route => {
    const response = await route.fetch()
    const headers = { ...response.headers(), 'content-security-policy': policy }
    await route.fulfill({ response, headers })
  })
  await page.addInitScript(() =>
    addEventListener('securitypolicyviolation', ({ violatedDirective, blockedURI }) =>
      console.error(`${violatedDirective} blocks ${blockedURI}`),
    ),
  )
}

test('a customer signs up, books, pays, gets her photos, posts one and earns points', async ({
  context,
  page,
}) => {
  test.setTimeout(300_000)
  const openTab = (name: string) => button(page, name).last().tap()

  await page.addInitScript(removeNewFunctions)
  await applyPolicy(page)
  await page.goto('/')
  await signUpBookAndPay({ app: page, cashier: page, goBack: () => page.goBack() })
  const [orderNo] = (await herOrder(page).innerText()).match(/QH\d+/)!

  await test.step('she moves the time to the evening', async () => {
    await chooseFromMenu(herOrder(page), '修改预约')
    const store = shown(page).getByRole('article', { name: '湖畔店' })
    await expect(store.getByRole('button', { name: '14:00' })).toContainText('已预约')
    const evening = await store
      .getByRole('button', { name: /^\d\d:\d\d$/ })
      .last()
      .innerText()
    await takeSlot(page, '湖畔店', evening)
    await expect(herOrder(page)).toContainText(`${MONDAY} ${evening}`)
    await seeOrder(page, '等待拍摄')
  })

  await test.step('the studio works on the order, and both tabs show each step', async () => {
    const office = await context.newPage()
    await office.goto('/back-office/')
    const row = office.getByRole('row', { name: orderNo })

    for (const [work, onHome, onOrder] of [
      ['Sign in', '等待化妆', '等待化妆'],
      ['Begin the make-up', '化妆中', '化妆中'],
      ['Finish the make-up', '等待摄影', '等待摄影'],
      ['Shoot', '修图中', '修图中'],
      ['Finish retouching', '修图完成', '待看片确认'],
      ['Finish the viewing', '去评价', '待评价'],
    ]) {
      await row.getByRole('button', { name: work }).tap()
      await expect(row.getByRole('button', { name: work })).toHaveCount(0)
      await openTab('首页')
      await expect(page.getByRole('complementary', { name: '当前订单' })).toContainText(onHome)
      await openTab('订单')
      await seeOrder(page, onOrder)
    }
    await office.close()
  })

  await test.step('she rates the shoot', async () => {
    await button(page, '下载成片').tap()
    for (const name of ['5星', '确认', '未参与']) await page.getByRole('radio', { name, exact: true }).tap()
    await button(page, '提 交').tap()
    await expect(page.getByRole('img', { name: '成片' })).toHaveCount(6)
  })

  await test.step('she saves a photo', async () => {
    await button(page, '下载').first().tap()
    const sheet = await openShareSheet(page)
    await button(page, '保存照片').tap()
    await expect.poll(sheet.taken).toHaveLength(1)
    const [file] = await sheet.taken()
    expect(await sharp(file).metadata()).toMatchObject({ format: 'jpeg', width: 900, height: 1200 })
    await page.goBack()
    await expect(page).toHaveTitle('下载成片')
    await page.goBack()
    await seeOrder(page, '已完成')
  })

  await test.step('she publishes a post', async () => {
    await button(page, /晒照片/).tap()
    await button(page, '添加照片').tap()
    await button(page, '青禾映相册').tap()
    await page.getByRole('checkbox', { name: '选择第1张' }).tap()
    await button(page, '下一步').tap()
    await page.getByLabel('标题').fill('第一张形象照')
    await page.getByLabel('正文').fill('周一傍晚拍的，比想象中轻松。')
    await button(page, '发布').tap()
    await button(page, '同意').tap()
    for (const name of ['下一步', '下一步', '下一步', '立即进入vu']) await button(page, name).tap()
    await expect(shown(page).locator('.post-card', { hasText: '第一张形象照' })).toBeVisible()
    await page.goBack()
  })

  await test.step('she asks for the invoice', async () => {
    const entry = shown(page).getByRole('article', { name: orderNo })
    await expect(herOrder(page)).toContainText('暂未开具发票')
    await button(page, '开具电子发票').tap()
    await page.getByRole('dialog').getByRole('button', { name: '确认' }).tap()
    await expect(entry).toContainText(`${PAID}元`)
    await entry.tap()
    await button(page, '下一步').tap()
    await expect(shown(page).getByRole('group', { name: '发票金额' })).toContainText(`¥${PAID}`)
    await page.getByText('个人/非企业抬头').tap()
    await field(page, '请填写真实姓名').fill('叶知秋')
    await field(page, '电子发票将通过短信发送').fill(HER_PHONE)
    await button(page, '提交').tap()
    await page.getByRole('tab', { name: '开票历史' }).tap()
    await expect(entry).toContainText(`${PAID}元`)
    await page.goBack()
    await seeOrder(page, '已完成')
    await expect(herOrder(page)).not.toContainText('暂未开具发票')
  })

  await test.step('she finds a point for each yuan on her profile tab', async () => {
    await openTab('我的')
    await seeAccount(page, { coupons: 0, points: PAID })
    await expect(shown(page)).toContainText(`还需${1200 - PAID}成长值或1次消费`)
  })
})
