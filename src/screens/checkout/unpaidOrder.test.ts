import { expect, test } from 'vitest'
import { sumMoney } from '@/core/money'
import { handleOrderData } from '@/studio/order/records'
import type { OrderDiffReply } from '@/studio/order/reply'
import { toUnpaidOrder } from './unpaidOrder'

const unpaid = (orderDiffInfo: OrderDiffReply, frame?: { realMoney: string; giftCardMoney: string }) =>
  toUnpaidOrder(
    handleOrderData({
      orderId: 1,
      orderNo: 'A',
      status: 'submitted',
      createdAt: '2026-12-26 10:00:00',
      userInfo: {},
      paymentInfo: { money: 329, realMoney: 269 },
      storeInfo: { storeType: 'blue' } as never,
      orderDiffInfo: {
        productInfo: [{ productImage: '', productName: '情侣日常', productTotalMoney: '329.00' }],
        ...orderDiffInfo,
      },
      withRetailOrder: frame && {
        retailOrderList: [
          {
            retailOrderNo: 'R',
            status: 'submitted',
            originalMoney: '79.80',
            retailProducts: [{ retailProductName: '相框', money: '39.90', num: 2 } as never],
            ...frame,
          } as never,
        ],
      },
    }),
  )!

test.each<[string, ReturnType<typeof unpaid>, number]>([
  ['a coupon', unpaid({ couponDeductionMoney: '20.00', needPayMoney: '309.00' }), 309],
  ['a product card', unpaid({ productCardDeductionMoney: 300, needPayMoney: 29 }), 29],
  [
    'rules, a package and gift cards',
    unpaid({
      globalDiscountMoney: 50,
      peopleDiscountMoney: 40,
      packageDiscountMoney: 60,
      giftCardPayMoney: '61.10',
      needPayMoney: 157.9,
    }),
    157.9,
  ],
  ['goods', unpaid({ needPayMoney: 329 }, { realMoney: '79.80', giftCardMoney: '9.80' }), 399],
])('the rows of an unpaid order add up to the amount due: %s', (_, order, due) => {
  const { lines, coupon, discounts, money } = order
  expect(money).toBe(due)
  const off = [coupon, ...discounts.map(({ amount }) => amount)]
  const costs = lines.map(({ price, pieces = [{ num: 1 }] }) => price * pieces[0].num)
  expect(sumMoney(...costs, ...off.map(amount => -amount))).toBe(due)
})
