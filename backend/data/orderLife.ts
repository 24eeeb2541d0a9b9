import { round2 } from '../../src/core/money'
import { beijingMoment } from '../../src/core/time'
import type { Chain } from '.'
import { giftTotal, returnGiftMoney } from './giftMoney'
import type { Order, RetailOrder } from './orders'
import { MINUTE } from './times'

const TIME_TO_PAY = 30 * MINUTE

const RETAIL_ENDS = {
  closed: 'close',
  canceled: 'canceled',
  closed_by_refund: 'closed_by_refund',
  closed_by_turn_out: 'close',
} as const
type End = keyof typeof RETAIL_ENDS

export const isClosed = ({ status }: Order) => status in RETAIL_ENDS

/** What is still to be paid of a shoot or of its goods. */
export const dueOf = ({ status, realMoney, giftMoney }: Order | RetailOrder) =>
  status === 'submitted' ? round2(realMoney - giftTotal(giftMoney)) : 0

/**
 * Ends an order and gives back its coupon and its gift-card money, or the part of that which is named; its slot is
 * free by that. Goods that are not paid go with it. Money that went through a cashier is the caller's to refund.
 */
export function closeOrder(chain: Chain, order: Order, status: End = 'closed', giftBack?: number) {
  if (isClosed(order)) return
  order.status = status
  const unpaidGoods = order.retailOrders?.filter(retail => retail.status === 'submitted') ?? []
  for (const retail of unpaidGoods) {
    retail.status = RETAIL_ENDS[status]
    returnGiftMoney(retail.giftMoney)
  }
  returnGiftMoney(order.giftMoney, { amount: giftBack, isRefund: status === 'closed_by_refund' })

  const customer = chain.customers.find(({ userId }) => userId === order.userId)
  const coupon = customer?.coupons.find(({ couponId }) => couponId === order.discounts?.couponId)
  if (coupon) coupon.isUsed = false
}

/** Runs before every reply, in place of a clock. */
export function closeOverdueOrders(chain: Chain, now = Date.now()) {
  for (const order of chain.orders)
    if (order.status === 'submitted' && now - beijingMoment(order.createdAt) >= TIME_TO_PAY)
      closeOrder(chain, order)
}
