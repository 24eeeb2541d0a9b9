import { round2 } from '../../src/core/money'
import { beijingMoment } from '../../src/core/time'
import type { Chain } from '.'
import { addGiftMoney, giftTotal } from './giftMoney'
import { closeOrder, isClosed, ownerOf } from './orderLife'
import type { Order } from './orders'
import { HOUR } from './times'

/** Within 24 hours of the shoot, a refund costs 15 % of the order, at most 300 yuan. */
export const REFUND_RULE = { refundChangeTime: 24, refundRate: 15, refundMaxMoney: 300 }

export const isRefundable = ({ status, isFinal }: Order) => status === 'wait_shooting' && !isFinal

export const isShootNear = ({ reserveTime }: Order) =>
  beijingMoment(reserveTime) - Date.now() < REFUND_RULE.refundChangeTime * HOUR

/** What the customer gets back now. The fee comes off the cash first. */
export function refundOf(order: Order) {
  if (!isRefundable(order)) return { fee: 0, cash: 0, giftCard: 0 }
  const { refundRate, refundMaxMoney } = REFUND_RULE
  const isLate = order.movedLate || isShootNear(order)
  const fee = isLate ? Math.min(round2((order.realMoney * refundRate) / 100), refundMaxMoney) : 0
  const amount = round2(order.realMoney - fee)
  const giftCard = Math.min(giftTotal(order.giftMoney), amount)
  return { fee, cash: round2(amount - giftCard), giftCard }
}

/** Pays a filed refund and closes the order, optionally onto a new gift card. */
export function payRefund(chain: Chain, order: Order, { toGiftCard = false } = {}) {
  if (isClosed(order)) return
  const { cash, giftCard } = order.refund ?? { cash: 0, giftCard: giftTotal(order.giftMoney) }
  closeOrder(chain, order, 'closed_by_refund', giftCard)
  const customer = ownerOf(chain, order)
  if (toGiftCard && customer) addGiftMoney(customer, { own: cash })
}
