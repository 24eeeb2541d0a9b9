import type { Amount } from '@/core/replies'

/** Why a customer wants their money back. Some reasons are answered with a dialog that offers another way. */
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
  /** The dialog: its text, its cancelling and its confirming button. */
  resourceTemplate?: { templateContents?: { value?: string; action?: { type: string } }[] }
}

/** A second-level reason has no id of its own: it is filed under its parent's. */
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

/** A refund as the customer asks for it. */
export interface RefundRequest {
  orderNum: string
  reasonIds: number[]
  reason: string
  /** To the gift card, at once. */
  isFastRefund: boolean
  /** The Alipay account, where the money cannot go back the way it came. */
  userName?: string
  userAccount?: string
}
