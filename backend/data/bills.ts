import { sumMoney } from '../../src/core/money'
import { toAmount } from '../../src/core/replies'
import type { GroupPayState, PayOrderType } from '../../src/studio/order/vocabulary'
import { Refusal } from '../reply'
import type { Chain } from '.'
import { newCard } from './cards'
import { dueOf } from './orderLife'
import type { Order, RetailOrder } from './orders'
import type { GroupOrder, PayCode } from './payLinks'

/** The amount due, by the back end's own figures. */
export interface Bill {
  orderNum: string
  due: number
  pay(): void
}

/** Refuses when the order cannot be paid. */
type BillOf = (chain: Chain, orderNum: string, userId?: number) => Omit<Bill, 'orderNum'>

const UNKNOWN = '没有找到这个订单'
const PAID = '这个订单已经支付过了'
const CLOSED = '这个订单已经关闭，不能支付'

/** Add a line for a new kind of order. */
const BILLS: Partial<Record<PayOrderType, BillOf>> = {
  order(chain, orderNum, userId) {
    const order = chain.orders.find(({ orderNo }) => orderNo === orderNum)
    if (!order) throw new Refusal(UNKNOWN)
    return { due: amountDue(order, order, userId), pay: () => (order.status = 'wait_shooting') }
  },
  retail_order(chain, orderNum, userId) {
    for (const order of chain.orders) {
      const retail = order.retailOrders?.find(({ orderNo }) => orderNo === orderNum)
      if (retail) return { due: amountDue(order, retail, userId), pay: () => (retail.status = 'paid') }
    }
    throw new Refusal(UNKNOWN)
  },
  offline_order(chain, orderNum) {
    const order = chain.offlineOrders.find(({ orderNo }) => orderNo === orderNum)
    if (order?.status !== 'no_pay') throw new Refusal(order ? PAID : UNKNOWN)
    return { due: order.realMoney, pay: () => (order.status = 'paid') }
  },
  gift_card_order(chain, orderNum, userId) {
    const order = chain.giftCards.orders.find(made => made.orderNum === orderNum)
    if (!order || order.buyer.userId !== userId) throw new Refusal(UNKNOWN)
    if (order.cards) throw new Refusal(PAID)
    return {
      due: sumMoney(...order.items.map(({ money }) => money)),
      pay() {
        order.cards = order.items.map(({ money, coverId }) => newCard(money, 'online_personal', { coverId }))
        order.buyer.giftCards.push(...order.cards)
      },
    }
  },
  group_order_d: groupBill(true, 'no_pay', 'down_payment_pass', ['downPaymentMoney', 'outsideShotMoney']),
  group_order_b: groupBill(true, 'down_payment_pass', 'balance_payment_pass', ['balancePaymentMoney']),
  group_order_f: groupBill(false, 'no_pay', 'full_payment_pass', ['payMoney', 'outsideShotMoney']),
}

function amountDue(owner: Order, part: Order | RetailOrder, userId?: number) {
  if (owner.userId !== userId) throw new Refusal('这不是您的订单，不能支付')
  if (part.status !== 'submitted')
    throw new Refusal(/^(close|cancel|refund)/.test(part.status) ? CLOSED : PAID)
  return dueOf(part)
}

function groupBill(
  isInstallment: boolean,
  from: GroupPayState,
  to: GroupPayState,
  amounts: (keyof GroupOrder & `${string}Money`)[],
): BillOf {
  return (chain, orderNum) => {
    const order = chain.groupOrders.find(({ orderNo }) => orderNo === orderNum)
    if (!order || order.isInstallment !== isInstallment) throw new Refusal(UNKNOWN)
    if (order.payStatus !== from) throw new Refusal('这笔款项已经支付，或者还不能支付')
    return {
      due: sumMoney(...amounts.map(name => toAmount(order[name]))),
      pay: () => Object.assign(order, { status: 'wait_shooting', payStatus: to }),
    }
  }
}

export function billsOf(chain: Chain, orders: PayCode['orders'], userId?: number): Bill[] {
  const distinct = new Map(orders.map(order => [order.orderNum, order.orderType]))
  if (!distinct.size) throw new Refusal(UNKNOWN)
  return [...distinct].map(([orderNum, orderType]) => {
    const billOf = BILLS[orderType]
    if (!billOf) throw new Refusal(UNKNOWN)
    return { orderNum, ...billOf(chain, orderNum, userId) }
  })
}

/** The bills behind the code of a payment or a payment link. */
export function billsOfCode(chain: Chain, code: string): Bill[] {
  const payCode = chain.payCodes.get(code)
  if (payCode && !payCode.isClosed) return billsOf(chain, payCode.orders, payCode.userId)

  const info = chain.payLinks.find(link => link.code === code)?.info
  if (info?.payment_link_status !== 'wait_pay') throw new Refusal('支付链接已失效')
  const due = toAmount(info.pay_money ?? info.need_paid_money)
  return [{ orderNum: code, due, pay: () => (info.payment_link_status = 'gateway_checked') }]
}

export const totalOf = (bills: Bill[]) => sumMoney(...bills.map(({ due }) => due))

export function payBills(chain: Chain, bills: Bill[], service: string) {
  for (const { orderNum, due, pay } of bills) {
    pay()
    chain.payments.push({ orderNum, amount: due, service })
  }
}
