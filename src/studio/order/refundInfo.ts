import { type Amount, toAmount } from '@/core/replies'
import type { OrderReply } from './reply'

/** What a refund of an order would bring and cost now. */
export type RefundInfo = ReturnType<typeof toRefundInfo>

export interface RefundInfoReply {
  realAllowRefundMoney?: Amount
  refundCashMoney?: Amount
  refundGiftCardMoney?: Amount
  /** In hours before the shoot: what is refunded later costs so many percent, up to so many yuan. */
  refundChangeTime?: number
  refundRate?: Amount
  refundMaxMoney?: Amount
  serviceCommissionMoney?: Amount
  /** The time was once changed within those hours: the fee is due in any case. */
  commissionTag?: boolean
  /** The money can go back the way it came without an account. */
  refundDirect?: boolean
  orderInfo?: Partial<
    Pick<OrderReply, 'platform' | 'reserveTime' | 'paymentInfo' | 'canContinueModify' | 'storeInfo'>
  >
}

export const toRefundInfo = ({ orderInfo: order = {}, ...reply }: RefundInfoReply) => ({
  ...reply,
  realAllowRefundMoney: toAmount(reply.realAllowRefundMoney),
  refundCashMoney: toAmount(reply.refundCashMoney),
  refundGiftCardMoney: toAmount(reply.refundGiftCardMoney),
  refundChangeTime: reply.refundChangeTime || 24,
  refundRate: toAmount(reply.refundRate ?? 15),
  refundMaxMoney: toAmount(reply.refundMaxMoney ?? 300),
  serviceCommissionMoney: toAmount(reply.serviceCommissionMoney),
  orderInfo: {
    platform: order.platform,
    reserveTime: order.reserveTime ?? '',
    paid: toAmount(order.paymentInfo?.realMoney),
    paidByGiftCard: toAmount(order.paymentInfo?.giftCardPayMoney),
    canContinueModify: order.canContinueModify,
    storePhone: order.storeInfo?.storePhone,
  },
})
