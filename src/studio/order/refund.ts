import dayjs from 'dayjs'
import { getServerTimeApi } from '@/core/services'
import { getRefundInfo } from './api'
import type { RefundInfo } from './refundInfo'

/** Whether the shoot is so near that a refund costs a fee. */
export const isShootNear = ({ refundChangeTime, orderInfo }: RefundInfo, now: number) =>
  dayjs(orderInfo.reserveTime).diff(now, 'hour', true) < refundChangeTime

/** What a refund would cost now, by the server's clock. */
export async function getRefundTips(orderNo: string) {
  const [refund, now] = await Promise.all([getRefundInfo(orderNo), getServerTimeApi()])
  const { refundRate, refundChangeTime, serviceCommissionMoney } = refund
  return { isSameDay: isShootNear(refund, now), refundRate, refundChangeTime, serviceCommissionMoney }
}
