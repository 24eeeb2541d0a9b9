import type { RefundInfo } from '@/studio/order/refundInfo'
import type { RefundReason } from '@/studio/order/refundReasons'

/** Where the money goes: to the customer's gift-card account, or to the original payment method. */
export type Channel = 'giftCard' | 'cash'

/** The possible channels. The first one is preselected. */
export function channelsOf({ platform, paid, paidByGiftCard }: RefundInfo['orderInfo']): Channel[] {
  const allGiftPay = paid > 0 && paid <= paidByGiftCard
  if (platform === 'douyin' || (platform === 'xhs' && !allGiftPay)) return ['cash']
  return allGiftPay ? ['giftCard'] : ['cash', 'giftCard']
}

/** The reason in the back end's format. Each detail repeats the reason's id. */
export function toFiledReason({ value, name, children }: RefundReason, chosen: string[]) {
  const details = children.filter(child => chosen.includes(child.name))
  const detailText = details.map(detail => detail.name).join('、')
  return {
    detailText,
    reason: details.length ? `${name}(${detailText})` : name,
    reasonIds: [value, ...details.map(detail => detail.value)],
  }
}

/** The notice on the fee in three parts; the second one is the fee. */
export function feeNotice(info: RefundInfo, isNear: boolean) {
  const {
    refundChangeTime: hours,
    refundRate: rate,
    refundMaxMoney: most,
    serviceCommissionMoney: fee,
  } = info
  const cap = `（该费用最高不超过${most}元）`
  if (isNear)
    return [
      `当前订单距预约时间已不足${hours}小时，门店已为您预留拍摄时间，申请退款将`,
      `扣除订单金额${rate}%的费用${cap}（¥${fee}）`,
    ]
  if (info.commissionTag)
    return [
      `由于当前订单曾经修改了临近拍摄（${hours}h内）的时间，本次申请退款将`,
      `收取订单金额${rate}%的费用${cap}（¥${fee}）`,
    ]
  return [`若您在到店拍摄前${hours}小时内申请退款，需`, `扣除订单金额${rate}%的费用`, `${cap}，敬请谅解`]
}
