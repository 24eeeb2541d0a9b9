import { expect, test } from 'vitest'
import { createChain } from '../data'
import { orderBy } from '../data/orderSeed'
import { STAFF_LINK_TOKEN } from '../data/staffRules'
import { surveys } from './surveys'

test('the customer gets one coupon for the questionnaire of a finished order', () => {
  const chain = createChain()
  const { coupons } = chain.customers.find(({ userId }) => userId === 1)!
  const before = coupons.length
  const submit = (orderNum: string) =>
    surveys['POST /appointment_platform/question/sn/create']({
      chain,
      token: STAFF_LINK_TOKEN,
      data: { orderNum, answers: [] },
      logIn() {},
    })

  const own = orderBy(chain, 'complete')
  const foreign = chain.orders.find(({ userId, status }) => userId !== 1 && status === 'finished')!
  submit(own.orderNo)
  for (const refused of [own.orderNo, foreign.orderNo, orderBy(chain, 'today').orderNo, 'QH0', ''])
    expect(() => submit(refused), refused).toThrow(/订单/)
  expect(coupons).toHaveLength(before + 1)
})
