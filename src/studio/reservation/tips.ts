import { DAY } from '@/core/storage'
import { beijingMoment } from '@/core/time'

// Notes on fees before a time is booked.

const isWithinADay = (time: string, now: number) => !time || Math.abs(beijingMoment(time) - now) <= DAY

/** The note for a new booking. Empty when a refund would be free. */
export const feeTip = (time: string, now: number) =>
  isWithinADay(time, now)
    ? '当前预约距到店时间已不足24小时，门店已为您预留拍摄时间，如操作退款，需扣除15%手续费'
    : ''

/** The note when an order changes to this time. With `commissionTag`, a refund already costs the fee. */
export function changeFeeTip(
  order: { reserveTime: string; commissionTag?: boolean },
  time: string,
  now: number,
) {
  const wasSoon = isWithinADay(order.reserveTime, now)
  if (isWithinADay(time, now))
    return wasSoon
      ? ''
      : '当前预约距到店时间已不足24小时，门店已为您预留拍摄时间，修改预约后如操作退款，需扣除15%手续费。'
  return wasSoon || order.commissionTag
    ? '原订单距预约时间已不足24小时，门店已为您预留拍摄时间，修改预约时间后，如操作退款仍需扣除15%手续费。'
    : ''
}

export const LEAVES_ACTIVITY_TIP =
  '您订单历史预约拍摄时间已参与预约环节活动，若您修改为当前时间，则不再参与此活动，是否依旧修改为此拍摄时间'
