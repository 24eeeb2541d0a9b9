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

/** The unpaid amount of a shoot or of its goods. */
export const dueOf = ({ status, realMoney, giftMoney }: Order | RetailOrder) =>
  status === 'submitted' ? round2(realMoney - giftTotal(giftMoney)) : 0

/**
 * Closes an order, frees its slot, and returns its coupon and gift-card money (or `giftBack` of it). Unpaid
 * goods are closed, too. The caller refunds money that came through a cashier.
 */
export function closeOrder(chain: Chain, order: Order, status: End = 'closed', giftBack?: number) {
  if (isClosed(order)) return
  order.status = status
  closeUnpaidGoods(chain, order, status)
  const customer = ownerOf(chain, order)
  if (!customer) return
  returnGiftMoney(customer, order.giftMoney, { amount: giftBack, isRefund: status === 'closed_by_refund' })
  const coupon = customer.coupons.find(({ couponId }) => couponId === order.discounts?.couponId)
  if (coupon) coupon.isUsed = false
}

export const ownerOf = ({ customers }: Chain, order: Order) =>
  customers.find(({ userId }) => userId === order.userId)

const unpaidGoods = ({ retailOrders = [] }: Order) =>
  retailOrders.filter(({ status }) => status === 'submitted')

function closeUnpaidGoods(chain: Chain, order: Order, status: End) {
  const customer = ownerOf(chain, order)
  for (const retail of unpaidGoods(order)) {
    retail.status = RETAIL_ENDS[status]
    if (customer) returnGiftMoney(customer, retail.giftMoney)
  }
}

/** Runs before every reply, since the stand-in has no scheduler. A paid shoot stays when its goods lapse. */
export function closeOverdueOrders(chain: Chain, now = Date.now()) {
  for (const order of chain.orders) {
    const isUnpaid = order.status === 'submitted'
    if (!isUnpaid && !unpaidGoods(order).length) continue
    if (now - beijingMoment(order.createdAt) < TIME_TO_PAY) continue
    if (isUnpaid) closeOrder(chain, order)
    else closeUnpaidGoods(chain, order, 'closed')
  }
}
