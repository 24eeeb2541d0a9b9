import { sumMoney } from '../../src/core/money'
import type { RefundInfoReply } from '../../src/studio/order/refundInfo'
import type { RefundReasonReply } from '../../src/studio/order/refundReasons'
import { returnGiftMoney } from '../data/giftMoney'
import { isRefundable, payRefund, REFUND_RULE, refundOf } from '../data/refunds'
import { customerOf, Refusal, type Replies } from '../reply'
import { toOrderReply } from './orders'
import { orderOf, retailOrderOf } from './ownOrders'

const ORDER = '/appointment_platform/order'
const RETAIL = '/appointment_platform/retail_order/retail_order'

const FILED_ALREADY = 60179883322

export const refunds: Replies = {
  [`GET ${ORDER}/refund/info`]: (call): RefundInfoReply => {
    const order = orderOf(call)
    const { fee, cash, giftCard } = refundOf(order)
    return {
      ...REFUND_RULE,
      serviceCommissionMoney: fee,
      realAllowRefundMoney: sumMoney(cash, giftCard),
      refundCashMoney: cash,
      refundGiftCardMoney: giftCard,
      commissionTag: order.movedLate,
      refundDirect: !order.needsAccount,
      orderInfo: toOrderReply(call.chain, order),
    }
  },
  [`GET ${ORDER}/order/refund_reason`]: (call): RefundReasonReply[] => orderOf(call) && REASONS,

  [`POST ${ORDER}/refund/create_refund`]: call => {
    const order = orderOf(call)
    if (order.refund) throw new Refusal('这个订单已经申请过退款了', FILED_ALREADY)
    if (!isRefundable(order)) throw new Refusal('这个订单不能退款')
    const { cash, giftCard } = refundOf(order)
    Object.assign(order, {
      status: 'refunding',
      refund: { cash, giftCard },
      refundAccount: call.data.userAccount,
    })
    if (call.data.isFastRefund) payRefund(call.chain, order, { toGiftCard: true })
    return true
  },
  [`POST ${ORDER}/refund/update_account`]: call => {
    const order = orderOf(call)
    if (order.status !== 'refunding') throw new Refusal('这个订单不在退款中')
    order.refundAccount = call.data.userAccount
    return true
  },
  [`GET ${ORDER}/refund/refund_result`]: call => {
    const { status, refundAccount } = orderOf(call)
    return { refundSuccess: status === 'closed_by_refund', account: refundAccount }
  },

  [`GET ${RETAIL}/retail_order_refund_reason`]: () => [
    { category: 'unwanted', option: '不想要了' },
    { category: 'wrong_item', option: '买错了款式' },
    { category: 'too_slow', option: '等得太久' },
  ],
  [`POST ${RETAIL}/retail_order_refund`]: call => {
    const retail = retailOrderOf(call, call.data.retailOrderNo)
    if (retail.status === 'after_sale_closed') throw new Refusal('这个订单已经申请过退款了', FILED_ALREADY)
    if (retail.status !== 'paid' || retail.pickedUp || retail.isPartlyRefunded)
      throw new Refusal('这个订单不能在线退款，请联系门店')
    retail.status = 'after_sale_closed'
    returnGiftMoney(customerOf(call), retail.giftMoney, { isRefund: true })
    return true
  },
}

/** The dialog of a refund reason: an alternative on the left, the refund on the right. */
const reason = (
  refundReasonId: number,
  option: string,
  tip: string,
  [otherWay, type]: [text: string, action: string],
  children: string[] = [],
): RefundReasonReply => ({
  refundReasonId,
  option,
  children: children.map(option => ({ option })),
  resourceTemplate: {
    templateContents: [
      { value: tip },
      { value: otherWay, action: { type } },
      { value: '确认退款', action: { type: 'confirmRefund' } },
    ],
  },
})

// prettier-ignore
const REASONS = [
  reason(1, '不想拍了', '退款后，为您预留的时间会让给其他顾客。', ['再想想', 'customerService']),
  reason(2, '时间不合适', '不用退款，也可以换一个拍摄时间。', ['修改时间', 'changeReserve']),
  reason(3, '选错了产品', '到店后可以更换产品，多退少补。', ['联系门店', 'callStore']),
  reason(21, '对质量不满意', '很抱歉让您失望了，门店可以为您免费重拍。', ['联系门店', 'callStore'], ['妆容', '服装', '摄影', '修图']),
  reason(23, '排队时间太久', '很抱歉让您久等了，可以换一个人少的时间。', ['修改时间', 'changeReserve'], ['签到', '化妆', '摄影']),
]
