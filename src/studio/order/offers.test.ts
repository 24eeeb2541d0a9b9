import { expect, test } from 'vitest'
import { beijingMoment } from '@/core/time'
import { toOrderReply } from '../../../backend/areas/orders'
import { createChain } from '../../../backend/data'
import { orderBy } from '../../../backend/data/orderSeed'
import { cardButtons, claimsOf, menuRows, stageLinks } from './offers'
import { handleOrderData, type Order } from './records'
import { moveRoute, refundRoute, secondsToPay, shootRefundRoute } from './rules'

// Uses the stand-in's orders, which also proves that they cover every case.
const NOW = beijingMoment('2026-12-26 09:00')
const chain = createChain(NOW)

type Case<Expected> = [label: string, change: Partial<Order>, expected: Expected]

const order = (label: string, change: Partial<Order>): Order => ({
  ...handleOrderData(toOrderReply(chain, orderBy(chain, label))),
  ...change,
})

const TODAY = { reserveTime: '2026-12-26 18:00' }
const YESTERDAY = { reserveTime: '2026-12-25 18:00' }
const FAMILY = { storeType: 'family' } as const
const GOODS_DUE = { retailNeedPayMoney: 39.9 }
const OF_2020 = { createdAt: '2020-05-31 10:00:00' }

test.each<Case<string>>([
  ['unpaid', {}, '付款帮助 取消订单 去付款'],
  ['unpaid', { isRetakeOrder: true }, '付款帮助 去付款'],
  ['unpaid at the desk', {}, ''],
  ['run out', {}, '付款帮助 取消订单 去付款'], // until the back end has closed it
  ['today', {}, '拍前提醒 门店导航'],
  ['goods', GOODS_DUE, '拍前提醒 门店导航 去付款'],
  ['goods', { ...GOODS_DUE, isPc: true }, '拍前提醒 门店导航'],
  ['goods', { ...GOODS_DUE, state: 'refunding' }, '门店导航'],
  ['retouching', {}, '门店导航'],
  ['ready to view', {}, '预约看片'],
  ['ready to view, family line', {}, '选择看片方式'],
  ['viewing booked', {}, '修改看片时间 门店导航'],
  ['viewing booked', FAMILY, '门店导航'],
  ['viewing booked', OF_2020, ''],
  ['viewing booked, trial group', {}, '修改看片 门店导航'],
  ['viewing online', {}, '门店导航 在线看片'],
  ['complete', {}, '晒照片 评价 订单评价 下载成片'],
  ['complete', { productInfo: order('complete', {}).productInfo.slice(1) }, '晒照片 评价 订单评价'],
  ['complete, family line', {}, '发布故事 订单评价 下载成片'],
  ['finished, family line', {}, '查看我的故事 下载成片'],
  ['refunding', {}, '门店导航'],
  ['canceled', {}, ''],
])('the buttons of "%s" with %o', (label, change, buttons) => {
  expect(cardButtons(order(label, change)).join(' ')).toBe(buttons)
})

test.each<Case<string>>([
  ['waiting, with a charm product', {}, '填写职场魅力 选择动作'],
  ['waiting, with a charm product', { state: 'working' }, ''],
  ['poses saved, gold line', {}, '查看动作'],
  ['several goods', {}, '提货码'],
  ['several goods', { state: 'refunding' }, ''],
  ['complete', {}, '去使用汀朵兽 送你汀朵兽优惠'],
  ['complete', { state: 'refunding' }, '送你汀朵兽优惠'],
  ['complete', { state: 'canceled' }, ''],
])('the links of "%s" with %o', (label, change, links) => {
  expect(stageLinks(order(label, change)).join(' ')).toBe(links)
})

test.each<Case<string>>([
  ['unpaid', {}, 'contact question'],
  ['tomorrow, with a fee', {}, 'contact question modify refund'],
  ['tomorrow, with a fee', { canContinueModify: false, isRefund: false }, 'contact question'],
  ['today', {}, 'contact question refund'],
  ['retake', {}, 'contact question refund'],
  ['family line', { ...TODAY, canContinueModify: false }, 'contact advice question modify refund'],
  ['goods', {}, 'contact question modify retailTake refund'],
  ['goods', { state: 'closed_by_refund' }, 'question retailTake refund'],
  ['goods', { state: 'finished' }, 'question retailTake'],
  ['goods', { state: 'finished', isRetailTake: false }, 'question'],
  ['viewing booked', {}, 'contact question cancel'],
  ['viewing booked', FAMILY, 'contact question'],
  ['refunding', {}, 'contact question'],
  ['canceled', {}, 'question delete'],
  ['closed_by_turn_out', {}, 'question delete'],
  ['complete', {}, 'question delete'],
])('the menu of "%s" with %o', (label, change, rows) => {
  expect(menuRows(order(label, change), NOW).join(' ')).toBe(rows)
})

test.each<Case<string>>([
  ['complete', {}, '饰品提货 兑换黑胶VIP 开具发票'],
  ['complete', { state: 'closed' }, ''],
  ['several goods', { state: 'finished', invoiceAble: false }, '领取生日礼遇'],
  ['paid by gift card', { state: 'finished' }, ''],
  ['not rated', {}, ''],
])('deleting "%s" with %o costs the customer: %s', (label, change, claims) => {
  expect(claimsOf(order(label, change)).join(' ')).toBe(claims)
})

test.each<Case<string>>([
  ['Meituan', { ...FAMILY, ...TODAY }, 'meituan'],
  ['family line', {}, 'family'],
  ['family line', TODAY, 'familyToday'],
  ['family line', YESTERDAY, 'familyPast'],
  ['family line', { ...TODAY, state: 'working' }, 'family'],
  ['today', {}, 'shootDay'],
  ['retake', YESTERDAY, 'shootDay'],
  ['retake', {}, 'retake'],
  ['goods', { allowRefund: 0 }, 'retailRefundList'],
  ['refunded, goods to return', { ...YESTERDAY, isRetakeOrder: true }, 'retailRefundList'],
  ['tomorrow, with a fee', {}, 'refund'],
  ['tomorrow, with a fee', { reserveTime: '' }, 'refund'],
  ['limited purchase, nothing to refund', {}, 'hotline'],
])('the refund of "%s" with %o leads to %s', (label, change, route) => {
  expect(refundRoute(order(label, change), NOW)).toBe(route)
})

test.each<Case<string>>([
  ['goods', {}, 'refund'],
  ['goods', { isRetakeOrder: true }, 'retakeHotline'],
  ['goods', { allowRefund: 0 }, 'shootHotline'],
])('the refund of the shoot alone of "%s" with %o leads to %s', (label, change, route) => {
  expect(shootRefundRoute(order(label, change))).toBe(route)
})

test.each<Case<string>>([
  ['Meituan', FAMILY, 'meituan'],
  ['family line', { ...TODAY, modifyCount: 2 }, 'familyLimit'],
  ['family line', TODAY, 'familyToday'],
  ['family line', YESTERDAY, 'familyPast'],
  ['family line', { modifyCount: 1 }, 'family'],
  ['Douyin', { modifyCount: 2 }, 'reserveTime'],
])('changing the time of "%s" with %o leads to %s', (label, change, route) => {
  expect(moveRoute(order(label, change), NOW)).toBe(route)
})

test.each([
  ['2026-12-26 08:30:30', 30],
  ['2026-12-26 08:29:00', 0],
  ['2026-12-26 09:05:00', 1800],
])('at 9:00, an order created at %s can be paid for another %i seconds', (since, seconds) => {
  expect(secondsToPay(since, NOW)).toBe(seconds)
})
