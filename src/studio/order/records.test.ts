import { afterAll, beforeAll, describe, expect, it, vi } from 'vitest'
import { HOUR } from '@/core/storage'
import { beijingMoment } from '@/core/time'
import { handleOrderData } from './records'
import { isShootNear } from './refund'
import { toRefundInfo } from './refundInfo'
import type { OrderLineReply, OrderReply } from './reply'
import type { RetailOrderReply } from './retail'

beforeAll(() => void vi.useFakeTimers({ now: beijingMoment('2026-12-26 09:00') }))
afterAll(() => void vi.useRealTimers())

const line = (fields: Partial<OrderLineReply> = {}): OrderLineReply => ({
  productId: 1,
  productName: '形象照',
  productImage: '/a.jpg',
  productTotalMoney: '259.00',
  productTotalRealMoney: '229.00',
  num: 1,
  peopleNum: 1,
  ...fields,
})

const order = (fields: Partial<OrderReply> = {}) =>
  handleOrderData({
    orderId: 9001,
    orderNo: 'QH1',
    status: 'wait_shooting',
    reserveTime: '2026-12-28 10:00',
    createdAt: '2026-12-25 10:00:00',
    userInfo: {},
    paymentInfo: { money: '259.00', realMoney: '229.10' },
    storeInfo: {
      storeId: 101,
      storeCityId: 330100000,
      storeName: '湖畔店',
      storePhone: '400-000-0000',
      storeAddress: '',
      storeType: 'blue',
    },
    products: [line()],
    ...fields,
  })

it.each([
  ['wait_shooting', 79, '0.00', true],
  ['wait_shooting', 79, 0, false],
  ['wait_shooting', 0, 0, true],
  ['closed_by_refund', 79, '0.00', false],
  ['closed_by_refund', 79, undefined, true],
] as const)(
  'an order in %s for %i yuan with %o to refund offers a refund: %s',
  (status, realMoney, allowRefundMoney, isRefund) => {
    expect(order({ status, paymentInfo: { realMoney, allowRefundMoney } })).toMatchObject({ isRefund })
  },
)

describe('the lines of an order', () => {
  const unpaid = line({
    productName: '加拍',
    status: 'submitted',
    couponPreferential: { couponDeductionMoney: '20' },
  })

  it('leave out unpaid additions, unless the whole order is unpaid', () => {
    const products = [line({ couponPreferential: { couponDeductionMoney: 30 } }), unpaid]
    expect(order({ products })).toMatchObject({ productInfo: [{ name: '形象照' }], coupon: 30 })
    expect(order({ products, status: 'submitted' })).toMatchObject({
      productInfo: [{ name: '形象照' }, { name: '加拍' }],
      coupon: 50,
    })
  })

  it('describe the additions to a product', () => {
    const [first] = order({
      products: [
        line({
          service: [
            { serviceId: 1, name: '化妆', num: 1, peopleNum: 1 },
            { serviceId: 2, name: '服装', num: 1, peopleNum: 1 },
          ],
          jxjyService: [
            { jxjyNum: 2, gongGeService: [{ name: '四宫格' }, { name: '九宫格' }] },
            { jxjyNum: 1 },
            { gongGeService: [{ name: '四宫格' }] },
            {},
          ],
          upgradeService: [
            { name: '精修', num: 1, status: 'paid' },
            { name: '相册', num: 1, status: 'submitted' },
          ],
        }),
      ],
    }).productInfo
    expect(first.productNote).toBe('化妆，服装，四宫格-九宫格-加修加印*2，加修加印*1，四宫格，精修*1')
    expect(first.productText).toBe('形象照-化妆,形象照-服装')
  })
})

it.each([
  ['wait_shooting', { realPay: 259.1, originalPay: 299, retailProdInfo: [{ name: '相框' }] }],
  ['submitted', { realPay: 279.1, originalPay: 319, retailProdInfo: [{ name: '相框' }, { name: '徽章' }] }],
] as const)('adds the amounts of the goods to an order in %s', (status, expected) => {
  const goods = (fields: Partial<RetailOrderReply>, retailProductName: string): RetailOrderReply => ({
    retailOrderNo: retailProductName,
    status: 'paid',
    realMoney: '30',
    originalMoney: '40',
    retailProducts: [{ retailProductSkuId: 1, retailProductName, money: 30, num: 1 }],
    ...fields,
  })
  const retailOrderList = [
    goods({}, '相框'),
    goods({ status: 'submitted', realMoney: '20', originalMoney: '20', giftCardMoney: '5' }, '徽章'),
    goods({ status: 'canceled' }, '相册'),
  ]
  const result = order({ status, withRetailOrder: { retailOrderList } })
  expect(result).toMatchObject({ ...expected, retailNeedPayMoney: 15, totalDiscount: 39.9 })
  expect(result.retailOrder).toHaveLength(3)
})

it.each<[string | undefined, Partial<OrderReply>]>([
  ['待签到', { reserveTime: '2026-12-26 18:00', pendingStatus: 'wait_looking' }],
  ['待看片确认', { status: 'working', pendingStatus: 'wait_looking' }],
  [
    '等待到店看片',
    {
      status: 'working',
      pendingStatus: 'wait_looking',
      lookPhotoInfo: {
        appointmentLookPhotoInfo: {
          lookPhotoReserveTime: '2026-12-30 10:00:00',
          storeId: 101,
          storeCityId: 330100000,
        },
      },
    },
  ],
  ['待评价', { status: 'finished', pendingStatus: 'finish_look_photo' }],
  ['已完成', { status: 'finished', serviceCompletedAt: '2026-12-20 10:00:00' }],
  ['修图中', { status: 'working', pendingStatus: 'review_auditing' }],
  ['未付款', { status: 'submitted' }],
  [undefined, { status: 'canceled', reserveTime: undefined }],
])('shows the state as %s', (text, fields) => {
  expect(order(fields).stateText).toBe(text)
})

it('counts missing amounts as 0', () => {
  const free = order({ paymentInfo: {}, products: [line({ productTotalRealMoney: undefined })] })
  expect(free).toMatchObject({ realPayText: '0.00', totalDiscount: 0, productInfo: [{ realPay: 0 }] })
})

it('throws for an order without a store', () => {
  expect(() => order({ storeInfo: undefined })).toThrow()
})

it.each([
  [48, 30, true],
  [12, 20, false],
  [undefined, 30, false],
  [0, 20, true],
])('within %s hours, a shoot in %s hours is near: %s', (refundChangeTime, hours, near) => {
  const now = beijingMoment('2026-12-26 10:00') - hours * HOUR
  const refund = toRefundInfo({ refundChangeTime, orderInfo: { reserveTime: '2026-12-26 10:00' } })
  expect(isShootNear(refund, now)).toBe(near)
})
