import type { Amount } from '@/core/replies'

/** A reason for a refund. Some open a dialog that offers an alternative. */
export interface RefundReason {
  value: number
  name: string
  checked: boolean
  tipContent?: string
  cancelTxt?: string
  cancelAction?: string
  confirmTxt?: string
  confirmAction?: string
  children: RefundReason[]
}

export interface RefundReasonReply {
  refundReasonId: Amount
  option: string
  children?: { option: string }[]
  /** The dialog's text, cancel button and confirm button. */
  resourceTemplate?: { templateContents?: { value?: string; action?: { type: string } }[] }
}

/** Second-level reasons have no id. They are sent with the id of their parent. */
export function toRefundReason(reply: RefundReasonReply): RefundReason {
  const value = Number(reply.refundReasonId)
  const [tip, cancel, confirm] = reply.resourceTemplate?.templateContents ?? []
  return {
    value,
    name: reply.option,
    checked: false,
    tipContent: tip?.value,
    cancelTxt: cancel?.value,
    cancelAction: cancel?.action?.type,
    confirmTxt: confirm?.value,
    confirmAction: confirm?.action?.type,
    children: (reply.children ?? []).map(({ option }) => ({
      value,
      name: option,
      checked: false,
      children: [],
    })),
  }
}

export interface RefundRequest {
  orderNum: string
  /** The amount that the customer has seen. */
  shownMoney: number
  reasonIds: number[]
  reason: string
  /** Pays the money to the gift-card account at once. */
  isFastRefund: boolean
  /** The Alipay account, in case the original payment method cannot be refunded. */
  userName?: string
  userAccount?: string
}
