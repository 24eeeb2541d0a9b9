import { getServerTimeApi } from '@/core/services'
import { HOUR } from '@/core/storage'
import { parseTime } from '@/core/time'
import { getRefundInfo, type RefundInfo } from './api'

/** Whether the shoot is so near that a refund costs a fee. */
export const isShootNear = ({ refundChangeTime, orderInfo }: RefundInfo, now: number) =>
  parseTime(orderInfo.reserveTime).getTime() - now < (refundChangeTime || 24) * HOUR

/** What a refund would cost now, by the server's clock. */
export async function getRefundTips(orderNo: string) {
  const [refund, now] = await Promise.all([getRefundInfo(orderNo), getServerTimeApi()])
  const { refundRate, refundChangeTime, serviceCommissionMoney } = refund
  return { isSameDay: isShootNear(refund, now), refundRate, refundChangeTime, serviceCommissionMoney }
}
