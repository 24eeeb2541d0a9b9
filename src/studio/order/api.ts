import { type Sent, toAmount } from '@/core/replies'
import { get, post, read } from '@/core/request'
import { handleOrderData, type HomeOrder } from './records'
import type { ShootReminder } from './reminder'
import type { OrderReply } from './reply'

export type HomeOrderReply = Omit<HomeOrder, 'orderInfo'> & { orderInfo?: OrderReply }

/** The order that the customer has to do with now; nothing when there is none. */
export const getIndexOrderApi = () =>
  get<HomeOrderReply | undefined>('/appointment_platform/order/order/index_order').then(
    (reply): HomeOrder | null =>
      reply?.orderInfo ? { ...reply, orderInfo: handleOrderData(reply.orderInfo) } : null,
  )

export const modifyShootReserveApi = (params: {
  orderNo: string
  reserveTime: string
  storeId: number
  /** Only with a time that belongs to a campaign. */
  activityInfo?: { activityType: 'appointment'; activityId: number }
}) => post<boolean>('/appointment_platform/order/order/change_appointment', params)
/** Whether a store still has room for the products. */
export const checkProductCouldOccupyApi = (params: { storeId?: number; productGroup: unknown[] }) =>
  read<boolean>('/appointment_platform/product/product/check_product_could_occupy', params)

export const getShootRemindApi = (orderNo: string) =>
  read<ShootReminder>('/bsc-support/resource/getShootReminderInfo', { orderNo })
/** The same for products that nobody has ordered yet. */
export const previewShootRemindApi = (params: { productIds: number[]; storeId: number }) =>
  read<ShootReminder>('/bsc-support/resource/previewShootReminderInfo', params)

export interface RefundInfo {
  /** In hours before the shoot: what is refunded later costs a fee. */
  refundChangeTime?: number
  refundRate: number
  serviceCommissionMoney: number
  orderInfo: { reserveTime: string }
}
export type RefundInfoReply = Sent<RefundInfo, never, 'refundRate' | 'serviceCommissionMoney'>

export const getRefundInfo = (orderNo: string) =>
  get<RefundInfoReply>('/appointment_platform/order/refund/info', { orderNo }).then((reply): RefundInfo => ({
    ...reply,
    refundRate: toAmount(reply.refundRate),
    serviceCommissionMoney: toAmount(reply.serviceCommissionMoney),
  }))
