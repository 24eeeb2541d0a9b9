import type { Order } from '@/studio/order/records'
import type { RetailOrderReply } from '@/studio/order/retail'
import { RETAIL_REFUND_TEXTS } from '@/studio/order/vocabulary'

export const goodsOf = (order: Order) => order.originRetailOrders?.retailOrderList ?? []

export function pictureOf({ host }: Order, { retailProducts: [first] = [] }: RetailOrderReply) {
  return first?.productImage && host + first.productImage
}

const FINAL_STATES = ['finished', 'closed', 'after_sale_closed', 'finance_closed'] as const

/** The text for goods in a final state. Undefined for all others. */
export function finalStateText({ status }: RetailOrderReply) {
  const finalState = FINAL_STATES.find(state => state === status)
  return finalState && RETAIL_REFUND_TEXTS[finalState]
}

/** The reason why the goods cannot be refunded in the app, if any. */
export function refundObstacle({ isRefund, alreadyPickUpGoods: taken = [], refundStatus }: RetailOrderReply) {
  if (isRefund) return undefined
  if (taken.length)
    return `${taken[0]}${taken.length > 1 ? `等${taken.length}件` : ''}已提货，请前往提货门店退款`
  if (refundStatus === 'part_refund' || refundStatus === 'pending')
    return '部分零售商品已退款或正在退款中，详情请咨询对应门店'
}
