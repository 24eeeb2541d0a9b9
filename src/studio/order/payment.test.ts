import { expect, test } from 'vitest'
import type { PricedReserveOrder } from '../reservation/orderRequest'
import { toCreatedOrders, toCreationRequest } from './creation'
import { type GroupOrderReply, groupPayState, toGroupOrder } from './group'
import { arrangeOrders } from './list'
import { toRefundReason } from './refundReasons'
import { OrderSource } from './vocabulary'

const booking = {
  products: [{ productId: 1, services: [], skuAdjustPriceNo: 'n' }],
  priceObj: { money: 1, retailProdPrice: 0 },
} as unknown as PricedReserveOrder
const creation = {
  userInfo: { userName: '', contact: '', userBirthday: '', userSex: '' },
  platform: 'wechat' as const,
  orders: [booking, booking],
}

test.each([
  [OrderSource.DEFAULT, '12', { v: 1, inputStaffId: 12 }, true],
  [OrderSource.CRM, 'nobody', { v: undefined, inputStaffId: undefined }, false],
])('a creation from source %d, sent by %s', (channel, staffId, fields, hasPriceNumbers) => {
  const request = toCreationRequest({ ...creation, channel, exchangeBirthGift: true }, staffId)
  expect(request).toMatchObject(fields)
  expect('skuAdjustPriceNo' in request.orders[0].products[0]).toBe(hasPriceNumbers)
  expect(request.orders.map(order => order.exchangeBirthGift)).toEqual([true, false])
})

test('each created order is followed by its goods, with the same store', () => {
  const { payOrders, douYinOrderOptions } = toCreatedOrders({
    orders: [
      {
        orderId: 1,
        orderNo: 'A',
        storeId: 7,
        payMoney: '0.00',
        aggregateOrderNo: 'G',
        retailOrders: [{ orderId: 2, retailOrderNum: 'R', payMoney: '39.90' }],
      },
      {
        orderId: 3,
        orderNo: 'B',
        storeId: 8,
        payMoney: 5,
        aggregateOrderNo: '',
        douyinSkus: [{ price: 0.1 }, { price: '0.2' }],
      },
    ],
  })
  expect(
    payOrders.map(({ orderNum, orderType, storeId, payAmount }) => [orderNum, orderType, storeId, payAmount]),
  ).toEqual([
    ['A', 'order', 7, 0],
    ['R', 'retail_order', 7, 39.9],
    ['B', 'order', 8, 5],
  ])
  expect(douYinOrderOptions).toMatchObject({
    payment: { totalAmount: 0.3 },
    callbackData: { aggregateOrderNo: 'G' },
  })
})

test.each<[Partial<GroupOrderReply>, object]>([
  [
    { status: 'no_pay', payStatus: 'no_pay' },
    { orderType: 'group_order_d', amount: 1.2 },
  ],
  [{ payStatus: 'down_payment_check' }, { stage: 'inReview' }],
  [{ payStatus: 'down_payment_pass' }, { orderType: 'group_order_b', amount: 2 }],
  [{ payStatus: 'down_payment_pass', balancePaymentMoney: '0.00' }, { stage: 'paid' }],
  [{ payStatus: 'balance_payment_check' }, { stage: 'inReview' }],
  [{ payStatus: 'balance_payment_pass' }, { stage: 'paid' }],
  [{ payStatus: 'no_pay' }, { stage: 'invalid' }],
  [
    { payStatus: 'no_pay', isInstallment: 0 },
    { orderType: 'group_order_f', amount: 0.3 },
  ],
  [{ payStatus: 'full_payment_check', isInstallment: 0 }, { stage: 'inReview' }],
])('a group order with %j', (fields, payment) => {
  const amounts = {
    money: 9,
    payMoney: '0.1',
    downPaymentMoney: 1,
    balancePaymentMoney: 2,
    outsideShotMoney: '0.2',
  }
  const order = toGroupOrder({
    orderNo: 'G',
    storeId: 1,
    status: 'other',
    payStatus: 'no_pay',
    isInstallment: 1,
    ...amounts,
    ...fields,
  })
  expect(groupPayState(order)).toMatchObject(payment)
  expect(order.products).toMatchObject([{ categoryName: '外拍费', price: 0.2 }])
})

test.each([
  [{ codeType: 'A', products: [{ name: '全家福' }] }, '【团购A】全家福'],
  [{}, '【团购拍摄】证件照'],
])('a product with the voucher %j is shown as %s', (preferentialnfo, categoryName) => {
  const item = { productId: 1, productName: '证件照', productImage: '', money: 9, num: 1, preferentialnfo }
  const order = { orderNo: 'G', storeId: 1, status: '', payStatus: 'no_pay', money: 9, payMoney: 9 } as const
  expect(toGroupOrder({ ...order, type: 'preferential', items: [item] }).products).toMatchObject([
    { categoryName },
  ])
})

test('lists unpaid orders first, and the others from new to old', () => {
  const orders = [
    { state: 'finished', createdAt: '10:00' },
    { state: 'submitted', createdAt: '09:00' },
    { state: 'working', createdAt: '12:00' },
  ] as const
  expect(arrangeOrders(orders).map(({ createdAt }) => createdAt)).toEqual(['09:00', '12:00', '10:00'])
})

test("a second-level reason is filed under its parent's id, and a dialog may lack a button", () => {
  const templateContents = [{ value: '改期？' }, { value: '不了', action: { type: 'refund' } }]
  expect(
    toRefundReason({
      refundReasonId: '21',
      option: '没空',
      children: [{ option: '出差' }],
      resourceTemplate: { templateContents },
    }),
  ).toMatchObject({
    tipContent: '改期？',
    cancelAction: 'refund',
    confirmTxt: undefined,
    children: [{ value: 21, name: '出差' }],
  })
})
