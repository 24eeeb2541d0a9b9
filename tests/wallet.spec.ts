import { DAY, timeText } from '../backend/data/times'
import { button, sentTo, shown } from './accountSteps'
import { expect, readToast, test } from './fixtures'
import { asMember, loseConnection, scrollToEnd } from './members'

test('a member filters, redeems, replaces and uses coupons', async ({ backend, browser, context, page }) => {
  await page.clock.install()
  await asMember(context, '沈阿姨')
  const cards = shown(page).getByRole('article')
  const card = (name: string) => shown(page).getByRole('article', { name })

  await page.goto('/#/coupon')
  await expect(cards).toHaveCount(20)
  await scrollToEnd(page)
  await expect(cards).toHaveCount(23)

  loseConnection(backend, 'POST /appointment_platform/preferential/coupon/multi_coupon_list')
  await button(page, '折扣券').click()
  await button(page, '重新加载').click()
  await expect(cards).toHaveText([/新获得.*9折.*直播间专享/s])
  await button(page, '立减券').click()

  await button(page, '兑换优惠券').click()
  await page.getByPlaceholder('输入兑换码').fill(' GIFT40 ')
  await button(page, '确认').dblclick()
  await button(page, '立即查看').click()
  await expect(card('朋友送的四十元')).toBeVisible()
  await expect(card('直播间九折券')).toBeHidden()
  expect(sentTo(backend, 'bind_preferential_code')).toEqual([{ preferentialCode: 'GIFT40' }])

  // without conditions, the card is in no list
  backend.answer('POST /appointment_platform/user/preferential/bind_preferential_code', () => ({
    cardType: 'productCard',
    productCardInfo: {
      productCardId: 1,
      stopUsage: timeText(Date.now() + DAY),
      template: { extend: { replaceRule: { giftCard: { money: 168 } } } },
    },
  }))
  await button(page, '兑换优惠券').click()
  await page.getByPlaceholder('输入兑换码').fill('OUTDATED')
  await button(page, '确认').click()
  const offer = page.getByRole('dialog', { name: '券码置换' })
  await offer.getByRole('button', { name: '确认' }).click()
  await readToast(page, '更换失败，请点击确定重试')
  await offer.getByRole('button', { name: '取消' }).click()

  const otherContext = await browser.newContext()
  await asMember(otherContext, '沈阿姨')
  const otherPhone = await otherContext.newPage()
  await otherPhone.goto(`${backend.url}/#/coupon`)
  for (const phone of [otherPhone, page]) {
    await phone.getByRole('tab', { name: '产品体验券' }).click()
    await button(phone, '去更换').click()
  }
  await button(page, '确认').dblclick()
  await readToast(page, '更换成功')
  await expect(card('签证照体验券')).toBeVisible()
  await expect(card('旧版证件照卡')).toBeHidden()
  expect(sentTo(backend, 'replace_product_card')).toHaveLength(2)
  await button(otherPhone, '确认').click()
  await expect(shown(otherPhone).getByRole('article', { name: '签证照体验券' })).toBeVisible()
  await otherContext.close()

  await button(page, '查看失效优惠券').click()
  await expect(card('退款收回的立减券').getByAltText('已作废')).toBeVisible()
  await scrollToEnd(page)
  await expect(cards).toHaveCount(24)
  await expect(page.getByText('没有更多了~')).toBeVisible()

  await page.goBack()
  await page.getByRole('tab', { name: '优惠券', exact: true }).click()
  await card('全家福立减券').getByRole('button', { name: '去使用' }).click()
  await expect(shown(page).getByRole('tab', { name: /家庭/, selected: true }).first()).toBeVisible()
})
