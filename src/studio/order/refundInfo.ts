import { type Amount, toAmount } from '@/core/replies'
import type { OrderReply } from './reply'

/** Amount and fee of a refund now. */
export type RefundInfo = ReturnType<typeof toRefundInfo>

export interface RefundInfoReply {
  realAllowRefundMoney?: Amount
  refundCashMoney?: Amount
  refundGiftCardMoney?: Amount
  /**
   * Hours before the shoot from which a refund costs `refundRate` percent, at most `refundMaxMoney` yuan.
   */
  refundChangeTime?: number
  refundRate?: Amount
  refundMaxMoney?: Amount
  serviceCommissionMoney?: Amount
  /** The time was changed within those hours, so a refund always costs the fee. */
  commissionTag?: boolean
  /** The original payment method is refunded, so no account is needed. */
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
