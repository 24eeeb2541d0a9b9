import { expect, test } from 'vitest'
import { createChain } from '.'
import { giftMoneyOf, spendGiftMoney } from './giftMoney'
import { orderBy } from './orderSeed'
import { payRefund, refundOf } from './refunds'

test.each([
  ['in time', { realMoney: 200, own: 50, movedLate: false }, { fee: 0, cash: 150, giftCard: 50 }],
  [
    'late: the cash pays the fee',
    { realMoney: 200, own: 50, movedLate: true },
    { fee: 30, cash: 120, giftCard: 50 },
  ],
  [
    'late, with too little cash',
    { realMoney: 200, own: 190, movedLate: true },
    { fee: 30, cash: 0, giftCard: 170 },
  ],
  ['late and dear', { realMoney: 2599, own: 0, movedLate: true }, { fee: 300, cash: 2299, giftCard: 0 }],
])('a refund %s', (_, { own, ...paid }, refund) => {
  const chain = createChain()
  const order = Object.assign(orderBy(chain, 'paid by both'), paid)
  const customer = chain.customers.find(({ userId }) => userId === order.userId)!
  order.giftMoney = spendGiftMoney(customer, own)
  const before = giftMoneyOf(customer).own

  expect((order.refund = refundOf(order))).toEqual(refund)
  payRefund(chain, order)
  expect(giftMoneyOf(customer).own - before).toBe(refund.giftCard)
})
