import type { Page } from '@playwright/test'
import { bookPoints } from '../backend/data/members'
import { button, sentTo, shown } from './accountSteps'
import { doubleTap, expect, readToast, test } from './fixtures'
import { asMember, loseConnection, scrollToEnd } from './members'

const WELFARE = '/project_crm/mobile/milestone_welfare'
const SAVE_PRIZE_ADDRESS = 'POST /project_crm/mobile/immediatelyLotteryActivity/saveDeliveryInfo'

const answer = (page: Page, name: string) => page.getByRole('dialog').getByRole('button', { name }).click()

test.beforeEach(({ page }) => page.clock.install())

test('a member exchanges points for a frame and has it sent', async ({ backend, context, page }) => {
  await asMember(context, '林小满')
  await page.goto('/#/home/profile')
  await button(page, '1238 纪念值').click()
  await doubleTap(page, button(page, '到货通知'))
  await readToast(page, '订阅成功，请关注到货通知！')

  await button(page, /原木桌面相框/).click()
  await expect(page.getByText('剩余36件')).toBeVisible()
  await button(page, '纪念值兑换').click()
  await button(page, '兑换').dblclick()
  await readToast(page, '恭喜您，已成功兑换此福利')

  await expect(page.getByText('已兑福利：2')).toBeVisible()
  await button(page, '填写地址').first().click()
  await page.getByLabel('收货人').fill('林小满')
  await page.getByLabel('手机号').fill('1380000000')
  await button(page, '确定').click()
  await readToast(page, '请输入正确的手机号')
  await page.getByLabel('手机号').fill('13800000001')
  await page.getByLabel('详细地址').fill('杭州市青禾路 1 号')
  await button(page, '确定').click()
  await button(page, '确认').dblclick()
  await readToast(page, '提交成功！')

  await expect(page.getByText('已兑福利：1')).toBeVisible()
  await page.getByRole('tab', { name: '已使用' }).click()
  await button(page, '查看信息').click()
  await expect(page.getByLabel('详细地址')).toHaveValue('杭州市青禾路 1 号')
  await expect(page.getByLabel('详细地址')).toBeDisabled()
  await button(page, '返回').click()
  await expect(page).toHaveTitle('已兑福利')

  // once a month
  await page.goBack()
  await expect(page.getByText('剩余35件')).toBeVisible()
  await button(page, '纪念值兑换').click()
  await button(page, '兑换').dblclick()
  await expect(page.getByRole('dialog', { name: '提示' })).toContainText('您在本周期内已兑换过此福利')
  await answer(page, '看看其他')
  await expect(shown(page).getByText('已订阅')).toBeVisible()
  await button(page, '纪念值明细').click()
  await expect(shown(page).getByRole('listitem').first()).toContainText(/兑换福利\s*-200/)

  await page.evaluate(() => history.go(-4))
  await expect(button(page, '1038 纪念值')).toBeVisible()
  const counts = ['/subscribe', '/exchange', '/save_delivery_info'].map(end => sentTo(backend, end).length)
  expect(counts).toEqual([1, 2, 1])
})

test('exchanging a reward that does not exist, one that sells out, and one whose reply is lost', async ({
  backend,
  context,
  page,
}) => {
  await asMember(context, '林小满')
  await page.goto('/#/member/welfare?id=999')
  await readToast(page, '没有找到这份福利')
  await expect(button(page, '暂时不可兑换')).toBeDisabled()

  await page.goto('/#/member/welfare?id=507')
  await button(page, '纪念值兑换').click()
  backend.chain.rewards.find(({ rewardId }) => rewardId === 507)!.stock = 0
  await button(page, '兑换').click()
  await expect(page.getByRole('dialog', { name: '提示' })).toContainText('抱歉该福利被抢光啦')
  await answer(page, '确定')
  await expect(button(page, '订阅到货通知')).toBeEnabled()

  await page.goto('/#/member/welfare?id=505')
  await button(page, '纪念值兑换').click()
  backend.loseReply(`POST ${WELFARE}/exchange`)
  await button(page, '兑换').click()
  await readToast(page, '恭喜您，已成功兑换此福利')
  await expect(page).toHaveTitle('已兑福利')

  // the points are spent on another phone
  await page.goto('/#/member/welfare?id=509')
  await button(page, '纪念值兑换').click()
  backend.failOnce(`POST ${WELFARE}/exchange`, { hangUp: true })
  bookPoints(backend.chain.customers[0], -1, 'exchange')
  await button(page, '兑换').click()
  await readToast(page, '网络异常，请切换网络后重试～')
  await button(page, '纪念值兑换').click()
  bookPoints(backend.chain.customers[0], -100, 'exchange')
  await button(page, '兑换').click()
  await expect(button(page, '纪念值不足')).toBeDisabled()
})

test('exchanged rewards load again after a lost connection, and open the page where they are used', async ({
  backend,
  context,
  page,
}) => {
  await asMember(context, '沈阿姨')
  const list = `GET ${WELFARE}/get_exchanged_welfare_list`
  const rows = shown(page).getByRole('article')
  const use = (name: string) => rows.filter({ hasText: name }).first().getByRole('button').click()

  loseConnection(backend, list)
  await page.goto('/#/member/exchanged')
  await expect(button(page, '重新加载')).toBeVisible()
  await expect(page.getByText(/暂无福利|已兑福利：0/)).toBeHidden()
  await button(page, '重新加载').click()
  await expect(rows).toHaveCount(10)
  loseConnection(backend, list)
  await scrollToEnd(page)
  await button(page, '加载失败').click()
  await expect(rows).toHaveCount(11)

  await use('原木桌面相框')
  await expect(page.getByLabel('收货人')).toBeVisible()
  await page.goBack()
  await expect.poll(() => sentTo(backend, 'get_exchanged_welfare_list')).toHaveLength(8)
  await expect(rows).toHaveCount(11)

  await use('南窗花店')
  await expect(page.getByRole('dialog')).toContainText(/QH6002\s*券码复制成功，请前往南窗花店使用/)
  await answer(page, '确认')
  // a failed copy must not be reported as a success
  await page.evaluate(() => {
    navigator.clipboard.writeText = () => Promise.reject(new DOMException('', 'NotAllowedError'))
    document.execCommand = () => false
  })
  await use('南窗花店')
  await expect(page.getByRole('dialog')).toContainText(/QH6002\s*请前往南窗花店使用/)
  await answer(page, '确认')
  await use('巷口咖啡')
  await expect(page.getByRole('dialog')).toContainText('点击确认按钮即可跳转至巷口咖啡使用')
  await answer(page, '确认')
  await expect(page).toHaveURL('/partner/')
})

test('the address for a lottery prize is saved and shown again', async ({ backend, context, page }) => {
  await asMember(context, '林小满')
  await page.goto('/#/address?type=luckDraw&id=77')
  await page.getByLabel('收货人').fill('林小满')
  await page.getByLabel('手机号').fill('13800000001')
  await page.getByLabel('详细地址').fill('杭州市青禾路 1 号')
  await button(page, '确定').click()
  await expect(page.getByRole('dialog')).toContainText('请于开奖日联系客服修改')
  await answer(page, '确认')
  await readToast(page, '提交成功！')
  expect(sentTo(backend, '/saveDeliveryInfo')).toEqual([
    { myRewardId: '77', receiver: '林小满', phone: '13800000001', address: '杭州市青禾路 1 号' },
  ])

  await expect(page).not.toHaveURL(/address/)
  // an earlier address does not mean that a new one has arrived
  await page.goto('/#/address?type=luckDraw&id=77')
  await page.getByLabel('收货人').fill('林小满')
  await page.getByLabel('手机号').fill('13800000001')
  await page.getByLabel('详细地址').fill('杭州市湖畔路 2 号')
  await button(page, '确定').click()
  backend.failOnce(SAVE_PRIZE_ADDRESS, { hangUp: true })
  await answer(page, '确认')
  await readToast(page, '网络异常，请切换网络后重试～')
  // an empty reply does not mean success
  backend.answer(SAVE_PRIZE_ADDRESS, () => undefined)
  await button(page, '确定').click()
  await answer(page, '确认')
  await readToast(page, '提交失败！')

  await page.goto('/#/address?type=luckDraw&id=77&isDetail=true')
  await expect(shown(page).getByLabel('详细地址')).toHaveValue('杭州市青禾路 1 号')
})
