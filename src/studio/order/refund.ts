import { HOUR } from '@/core/storage'
import { beijingMoment, now } from '@/core/time'
import { getRefundInfo } from './api'
import type { RefundInfo } from './refundInfo'

/** Whether the shoot is so near that a refund costs a fee. */
export const isShootNear = ({ refundChangeTime, orderInfo }: RefundInfo, now: number) =>
  beijingMoment(orderInfo.reserveTime) - now < refundChangeTime * HOUR

/** What a refund would cost now. */
export async function getRefundTips(orderNo: string) {
  const refund = await getRefundInfo(orderNo)
  const { refundRate, refundChangeTime, serviceCommissionMoney } = refund
  return { isSameDay: isShootNear(refund, now()), refundRate, refundChangeTime, serviceCommissionMoney }
}
