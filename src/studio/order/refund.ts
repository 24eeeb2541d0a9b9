import { HOUR } from '@/core/storage'
import { beijingMoment, now } from '@/core/time'
import { getRefundInfo } from './api'
import type { RefundInfo } from './refundInfo'

/** Whether a refund costs a fee, because the shoot is near. */
export const isShootNear = ({ refundChangeTime, orderInfo }: RefundInfo, now: number) =>
  beijingMoment(orderInfo.reserveTime) - now < refundChangeTime * HOUR

/**
 * The note on the fee of a refund.
 * @unused
 */
export async function getRefundTips(orderNum: string) {
  const refund = await getRefundInfo(orderNum)
  const { refundRate, refundChangeTime, serviceCommissionMoney } = refund
  return { isSameDay: isShootNear(refund, now()), refundRate, refundChangeTime, serviceCommissionMoney }
}
