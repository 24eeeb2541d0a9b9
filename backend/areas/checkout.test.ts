import { expect, test } from 'vitest'
import { createChain } from '../data'
import { balanceOf } from '../data/customers'
import { closeOverdueOrders } from '../data/orderLife'
import { freeTimes } from '../data/schedule'
import { MINUTE, nextWeekday } from '../data/times'
import { checkout } from './checkout'

/** 职业形象照 on a Saturday, for 259 yuan. */
function visit(userId: number) {
  const chain = createChain()
  chain.sessions.set('token', userId)
  const day = nextWeekday(6, 2)
  const [first, second] = freeTimes(chain, chain.stores[0], day).map(time => `${day} ${time}`)
  const customer = chain.customers.find(customer => customer.userId === userId)!
  const line = { productId: 100401, num: 1, peopleNum: 1, services: [], skuAdjustPriceNo: '100401-holiday' }
  const order = {
    storeId: 101,
    giftCardMoney: 0,
    retailGiftCardMoney: 0,
    retailProduct: [],
    orderDiscount: { money: 259 },
  }
  const create = (changes: { line?: object }[]) =>
    checkout['POST /appointment_platform/order/order/create_multi_order']({
      chain,
      token: 'token',
      logIn() {},
      data: {
        userInfo: {},
        orders: changes.map((change, index) => ({
          ...order,
          reserveTime: index ? second : first,
          products: [{ ...line, ...change.line }],
          ...change,
        })),
      },
    })
  const holdings = () =>
    structuredClone([
      chain.orders.length,
      customer.coupons.filter(({ isUsed }) => isUsed).length,
      balanceOf(customer),
    ])
  return { chain, create, holdings }
}

const withCoupon = (couponId: number, money: number) => ({ orderDiscount: { couponId, money } })

test.each<[string, number, object[]]>([
  ['约走了', 1, [{ giftCardMoney: 10 }, { reserveTime: '2020-01-04 10:00' }]],
  ['不能拍摄', 1, [{ line: { productId: 200101 } }]],
  ['价格有变化', 1, [{ orderDiscount: { money: 1 } }]],
  ['价格有变化', 1, [{ line: { skuAdjustPriceNo: '100401-workday' }, orderDiscount: { money: 199 } }]],
  ['产品有变化', 1, [{ line: { num: -1 }, orderDiscount: { money: -259 } }]],
  ['没有找到这张优惠券', 2, [withCoupon(7001, 209)]],
  ['过期', 1, [withCoupon(7006, 233.1)]],
  ['不能用于', 1, [withCoupon(7002, 159)]],
  ['只能用于一个订单', 1, [withCoupon(7001, 209), withCoupon(7001, 209)]],
  ['超过了订单金额', 1, [{ giftCardMoney: 260 }]],
  ['余额不足', 1, [{ giftCardMoney: 259 }, { giftCardMoney: 42 }]],
  ['企业礼品卡', 11, [{ ...withCoupon(7041, 199), giftCardMoney: 101 }]],
])('an order refused with "%s" uses no coupon or gift card', (reason, userId, orders) => {
  const { create, holdings } = visit(userId)
  const before = holdings()
  expect(() => create(orders)).toThrow(reason)
  expect(holdings()).toEqual(before)
})

const withFrames = {
  line: {
    services: [
      { serviceId: 801, type: 'retail', num: 2, peopleNum: 1 },
      { serviceId: 501, type: 'jxjy', num: { 1: 1 }, peopleNum: 1 },
    ],
  },
  ...withCoupon(7001, 328.8),
  giftCardMoney: 249,
  retailGiftCardMoney: 51,
}

test('an order that is not paid in time returns coupon and gift-card money', () => {
  const { chain, create, holdings } = visit(1)
  const [, ...before] = holdings()
  expect(create([withFrames])).toMatchObject({
    orders: [{ payMoney: '0.00', retailOrders: [{ payMoney: '28.80' }] }],
  })

  closeOverdueOrders(chain, Date.now() + 30 * MINUTE)
  expect(chain.orders[0]).toMatchObject({ status: 'closed', retailOrders: [{ status: 'close' }] })
  expect(holdings().slice(1)).toEqual(before)
})

test('goods that are not paid in time return only their own gift-card money; the paid shoot stays', () => {
  const { chain, create, holdings } = visit(1)
  create([withFrames])
  chain.orders[0].status = 'wait_shooting'
  const [, usedCoupons] = holdings()
  closeOverdueOrders(chain, Date.now() + 30 * MINUTE)
  expect(chain.orders[0]).toMatchObject({ status: 'wait_shooting', retailOrders: [{ status: 'close' }] })
  expect(holdings().slice(1)).toMatchObject([usedCoupons, { giftCardMoney: 51 }])
})
