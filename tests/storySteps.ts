import { type App, button, field, proveBySms, shown } from './accountSteps'
import { atCashier, chooseMonday, MONDAY, payButton, takeSlot } from './checkout'
import { expect, test } from './fixtures'

export const HER_PHONE = '13912345678'
/** 89 and 229 yuan (259 on weekends), less 30 by a weekday rule and 30 for a coupon. */
export const PAID = 258

interface Phone {
  app: App
  cashier: App
  goBack: () => Promise<unknown>
}

export const herOrder = (app: App) => shown(app).getByRole('article', { name: /^订单 / })

export async function seeOrder(app: App, state: string) {
  await expect(herOrder(app).locator('header')).toContainText(state)
  await expect(herOrder(app).getByRole('listitem')).toHaveText([
    /最美证件照.*89\.00/s,
    /职业形象照.*229\.00/s,
  ])
  await expect(herOrder(app)).toContainText(new RegExp(`已优惠:¥60.00\\s*实付款:\\s*¥${PAID}.00`))
}

export const seeAccount = (app: App, { coupons, points }: { coupons: number; points: number }) =>
  expect(shown(app).getByRole('navigation', { name: '我的账户' }).getByRole('button')).toContainText([
    new RegExp(`^${coupons}\\s*张\\s*优惠券`),
    new RegExp(`^${points}\\s*纪念值`),
  ])

/** The first half of the story, from the home tab of a new installation. */
export async function signUpBookAndPay({ app, cashier, goBack }: Phone) {
  const sheet = (name: string) => shown(app).getByRole('dialog', { name })

  await test.step('she signs up', async () => {
    await button(app, '请先登录').tap()
    await proveBySms(app, HER_PHONE)
  })

  await test.step('she picks a city', async () => {
    await button(app, '切换城市').tap()
    await button(app, '杭州').first().tap()
    await expect(shown(app)).toContainText('所选城市：杭州')
  })

  await test.step('she redeems a coupon', async () => {
    await button(app, '我的').tap()
    await seeAccount(app, { coupons: 0, points: 0 })
    await button(app, /优惠券$/).tap()
    await button(app, '兑换优惠券').tap()
    await shown(app).getByPlaceholder('输入兑换码').fill('QINGHE30')
    await button(app, '确认').tap()
    await expect(shown(app).getByRole('article', { name: '写给你的三十元' })).toContainText(/30\s*元/)
    await goBack()
    await seeAccount(app, { coupons: 1, points: 0 })
  })

  await test.step('she puts two products into the cart', async () => {
    async function putIntoCart(tile: string, price: number, count: number) {
      await button(app, tile).tap()
      await expect(shown(app)).toContainText(new RegExp(`￥${price}\\s*起`))
      await button(app, '加入购物车').tap()
      await expect(sheet('请选择拍摄产品')).toContainText(new RegExp(`合计：\\s*¥${price}`))
      await button(app, '确定').tap()
      await expect(button(app, `购物车 ${count}`)).toBeVisible()
    }
    await button(app, '全部产品').tap()
    await putIntoCart('形象照 1', 259, 1)
    await goBack()
    await putIntoCart('证件照 1', 89, 2)
    await button(app, '购物车 2').tap()
    await expect(sheet('购物车').getByRole('listitem')).toHaveText([
      /最美证件照.*89\.00/s,
      /职业形象照.*259\.00/s,
    ])
    await expect(sheet('购物车').getByRole('status')).toContainText('¥ 348.00')
  })

  await test.step('she books a Monday', async () => {
    await button(app, '去预约').tap()
    await chooseMonday(app)
    await takeSlot(app, '湖畔店')
    const booking = shown(app).getByRole('region', { name: '预约信息' })
    await expect(booking.getByRole('listitem')).toHaveText([/最美证件照.*89\.00/s, /职业形象照.*229\.00/s])
    await expect(booking).toContainText(new RegExp(`${MONDAY} 14:00.*湖畔店`, 's'))
    await expect(booking).toContainText(new RegExp(`优惠券\\s*-¥30.*已优惠：¥60\\s*小计：\\s*¥${PAID}`, 's'))

    await field(app, '请输入您的称呼').fill('叶知秋')
    for (const question of ['请选择您的生日', '请选择您的性别']) {
      await field(app, question).tap()
      await button(app, '确定').tap()
      await expect(shown(app).getByRole('dialog')).toHaveCount(0)
    }
  })

  await test.step('she pays at the cashier', async () => {
    await expect(payButton(app)).toContainText(`￥${PAID}`)
    await payButton(app).tap()
    await atCashier(cashier, '微信支付', `${PAID}.00`, '确认支付')
    await seeOrder(app, '等待拍摄')
    await expect(herOrder(app)).toContainText(new RegExp(`湖畔店.*${MONDAY} 14:00`, 's'))
  })
}
