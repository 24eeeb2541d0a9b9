import type { Page } from '@playwright/test'
import { orderBy } from '../backend/data/orderSeed'
import { button, field, follow, loginBySms, sentTo, shown } from './accountSteps'
import { asCustomer, expect, HANGZHOU, open, readToast, remember, tapTwice, test } from './fixtures'

const SN = '/appointment_platform/question/sn'
const NO_NETWORK = '网络异常，请切换网络后重试～'

test.beforeEach(({ page }) => page.clock.install())

const option = (page: Page, name: string) =>
  shown(page)
    .getByRole('radio', { name, exact: true })
    .or(shown(page).getByRole('checkbox', { name, exact: true }))

async function choose(page: Page, ...names: string[]) {
  for (const name of names) await option(page, name).click()
}

/** Waits first, so that the tap is not the second half of a double tap. */
async function goOn(page: Page, name: string) {
  await page.clock.fastForward(500)
  await button(page, name).click()
}

test("a guest follows the questionnaire's link, answers it and finds the coupon", async ({
  backend,
  context,
  page,
}) => {
  const order = orderBy(backend.chain, 'complete')
  const link = `/?o=${order.orderNo}#/snIndex`
  await remember(context, { storageCity: HANGZHOU, guideData: { profile: true } })
  await page.goto(link)
  backend.failOnce(`GET ${SN}/status`)
  await loginBySms(page, '13800000001')
  await readToast(page, '服务繁忙')
  await button(page, '参与调研').click()
  await choose(page, '9')
  await goOn(page, '确定')
  await expect(page.getByText('第一题')).toBeVisible()

  // the link for another order, in another tab
  const otherTab = await context.newPage()
  await otherTab.goto(`/#/snIndex/${orderBy(backend.chain, 'complete, family line').orderNo}`)
  await expect(button(otherTab, '参与调研')).toBeVisible()
  await otherTab.close()
  await page.reload()
  await goOn(page, '确定')
  await readToast(page, '还有题目未填写哦！')
  await choose(page, '0')
  await goOn(page, '确定')
  await choose(page, '有不满意的地方', '等了很久', '化妆', '服装道具')
  await goOn(page, '下一题')
  await choose(page, '还可以更好', '光线')
  await goOn(page, '上一题')
  await expect(option(page, '化妆')).toBeChecked()
  await goOn(page, '下一题')
  await page.evaluate(() => history.back())
  await expect(option(page, '化妆')).toBeChecked()
  await goOn(page, '下一题')
  await goOn(page, '下一题')
  await choose(page, '都没有', '某个特别的时刻')
  await expect(option(page, '都没有')).not.toBeChecked()
  await field(page, '请分享让您印象最深或感受最好的时刻吧~').fill('看片')
  await choose(page, '化妆造型')
  await field(page, '请提出一些意见和建议吧～').fill('谢谢')

  backend.failOnce(`POST ${SN}/create`, { hangUp: true })
  await goOn(page, '提交')
  await readToast(page, NO_NETWORK)
  backend.loseReply(`POST ${SN}/create`)
  await tapTwice(button(page, '提交'))
  await expect(page).toHaveTitle('提交成功')
  expect(sentTo(backend, '/sn/create')).toHaveLength(2)
  const empty = { answerId: null, extraScore: null, note: null }
  expect(backend.chain.inbox.questionnaires.get(order.orderNo)).toEqual([
    { ...empty, questionId: 11, extraScore: 0 },
    ...[212, 222, 232, 243, 312, 324].map(answerId => ({
      ...empty,
      questionId: Math.floor(answerId / 10),
      answerId,
    })),
    ...[413, 411].map(answerId => ({ ...empty, questionId: 41, answerId, note: '看片' })),
    { ...empty, questionId: 42, note: '谢谢' },
  ])
  expect(order.asksSurvey).toBe(false)

  await button(page, '查看我的优惠券').click()
  await expect(page).toHaveTitle('我的')
  await follow(page, '/coupon')
  await expect(page.getByRole('article', { name: '问卷答谢券' })).toContainText('立减券 10元')

  await follow(page, '/snIndex')
  await expect(page).toHaveTitle('提交成功')
  await page.goBack()
  await expect(page).toHaveTitle('优惠券')
})

test('who has answered on another phone finds the coupon, too', async ({ backend, context, page }) => {
  const order = orderBy(backend.chain, 'complete')
  await asCustomer(context)
  await open(page, `/snIndex/${order.orderNo}`)
  await button(page, '参与调研').click()
  await choose(page, '9')
  await goOn(page, '确定')
  await choose(page, '一切顺利')
  await goOn(page, '下一题')
  await choose(page, '很满意')
  await goOn(page, '下一题')
  await choose(page, '都没有')
  backend.chain.inbox.questionnaires.set(order.orderNo, [])
  await goOn(page, '提交')
  await readToast(page, '这个订单的问卷已经提交过了')
  await expect(page).toHaveTitle('提交成功')
})

test('a guest rates how a ticket was handled', async ({ backend, page }) => {
  await open(page, '/sn/afterSale/T7')
  await choose(page, '耐心细致', '3星', '需要多次沟通', '速度一般', '3星', '认可')
  await expect(button(page, '确定')).toBeDisabled()
  await choose(page, '愿意', '不确定')
  await page.getByRole('textbox').fill('再快一点')

  backend.failOnce('POST /zeva_product/extend/zhichi/add_ticket_evaluation', { hangUp: true })
  await button(page, '确定').click()
  await readToast(page, NO_NETWORK)
  await tapTwice(button(page, '确定'))
  await expect(page.getByRole('dialog', { name: '提交成功' })).toBeVisible()
  expect(backend.chain.inbox.ticketRatings).toEqual([
    {
      ticket_id: 'T7',
      score: 3,
      labels: ['需要多次沟通', '速度一般'],
      feeling: '认可',
      willing: 2,
      remark: '再快一点',
    },
  ])
})
