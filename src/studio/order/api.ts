import { keyBy } from 'es-toolkit'
import { ORDER_PLATFORM } from '@/core/host'
import { listOf, orEmpty, type Paging } from '@/core/replies'
import { get, post, read } from '@/core/request'
import { storage } from '@/core/storage'
import { handleActivityList } from './activities'
import { type CreationReply, type OrderCreation, toCreatedOrders, toCreationRequest } from './creation'
import { type GroupOrderReply, toGroupOrder } from './group'
import { orderButtonIds } from './list'
import { type OfflineOrderReply, toOfflineOrder } from './offline'
import {
  type BirthGiftReply,
  birthGiftToTake,
  type ExchangedRetailReply,
  handleInfoAndRetailInfo,
} from './pickUp'
import { handleOrderData, type HomeOrder } from './records'
import { type RefundInfoReply, toRefundInfo } from './refundInfo'
import { type RefundReasonReply, type RefundRequest, toRefundReason } from './refundReasons'
import type { ShootReminder } from './reminder'
import type { OrderReply, PaidOrderReply } from './reply'
import type { MusicExchangeState, TabStatus } from './vocabulary'

const ORDER = '/appointment_platform/order'
const RETAIL = '/appointment_platform/retail_order/retail_order'
const NPS = '/appointment_platform/question/nps'
const SALES_SKU = '/appointment_platform/order_sales_sku/order_sales_sku'

export type HomeOrderReply = Omit<HomeOrder, 'orderInfo'> & { orderInfo?: OrderReply }

/** The order for the home page, if there is one. */
export const getIndexOrderApi = () =>
  get<HomeOrderReply | undefined>(`${ORDER}/order/index_order`).then((reply): HomeOrder | null =>
    reply?.orderInfo?.orderNo ? { ...reply, orderInfo: handleOrderData(reply.orderInfo) } : null,
  )

export const getOrderDetailApi = ({ orderNum }: { orderNum: string }) =>
  get<OrderReply>(`${ORDER}/order/order_detail`, { orderNo: orderNum }).then(handleOrderData)

export const modifyShootReserveApi = (params: {
  orderNo: string
  reserveTime: string
  storeId: number
  /** Only for a time that belongs to a marketing activity. */
  activityInfo?: { activityType: 'appointment'; activityId: number }
}) => post<boolean>(`${ORDER}/order/change_appointment`, params)
/** False when the campaign's orders can only be shot on weekdays. */
export const judgeReservationTime = (params: { activity_id: number }) =>
  get<boolean | undefined>('/project_crm/activity/reservation_anytime/check', params)
/** Whether the store has time for the products. */
export const checkProductCouldOccupyApi = (params: { storeId?: number; productGroup: unknown[] }) =>
  read<boolean>('/appointment_platform/product/product/check_product_could_occupy', params)

export const getShootRemindApi = (orderNum: string) =>
  read<ShootReminder>('/bsc-support/resource/getShootReminderInfo', { orderNo: orderNum })
/** The reminders for products that are not ordered yet. */
export const previewShootRemindApi = (params: { productIds: number[]; storeId: number }) =>
  read<ShootReminder>('/bsc-support/resource/previewShootReminderInfo', params)

export const getRefundInfo = (orderNum: string) =>
  get<RefundInfoReply>(`${ORDER}/refund/info`, { orderNo: orderNum }).then(toRefundInfo)

export const getRefundReasonApi = (orderNum: string) =>
  get<RefundReasonReply[] | undefined>(`${ORDER}/order/refund_reason`, { orderNo: orderNum }).then(reasons =>
    listOf(reasons, toRefundReason),
  )
/** True when the refund was accepted. */
export const createRefundApi = ({ orderNum, reasonIds, reason, isFastRefund, ...payee }: RefundRequest) =>
  post<boolean | undefined>(`${ORDER}/refund/create_refund`, {
    reasonIds,
    reason,
    isFastRefund,
    orderNo: orderNum,
    userName: payee.userName ?? '',
    userAccount: payee.userAccount ?? '',
    platform: ORDER_PLATFORM,
  }).then(Boolean)
export const refundUpdateAccountApi = (params: { orderNo: string; userName: string; userAccount: string }) =>
  post<boolean | undefined>(`${ORDER}/refund/update_account`, params).then(Boolean)
export const refundResultApi = (orderNum: string) =>
  get<{ refundSuccess?: boolean; refund_success?: boolean; account?: string }>(
    `${ORDER}/refund/refund_result`,
    { orderNo: orderNum },
  )
export const retailOrderRefundApi = (params: {
  orderId: number
  retailOrderNo: string
  storeId: number
  refundReason: string
  userName?: string
  userAccount?: string
  channel?: string
}) =>
  post<boolean | undefined>(`${RETAIL}/retail_order_refund`, { ...params, platform: ORDER_PLATFORM }).then(
    Boolean,
  )
export const retailOrderRefundReasonApi = () =>
  get<{ category: string; option: string }[] | undefined>(`${RETAIL}/retail_order_refund_reason`).then(
    orEmpty,
  )

interface FormItem {
  componentName: string
  label: string
  placeholder?: string
  value?: string
  tips?: string
}
export interface FormModuleReply {
  module: string
  components?: FormItem[]
}
/** The fields of a form by name. */
export type Form = Partial<Record<string, FormItem>>

/** The forms that these products need, by module. */
export const fetchReserveUserFormContent = (params: {
  modules: string[]
  productIds: number[]
  storeIds: number[]
}) =>
  read<FormModuleReply[] | undefined>('/appointment_platform/common/config/form_content', params).then(
    (modules): Partial<Record<string, Form>> =>
      Object.fromEntries(
        listOf(modules, ({ module, components = [] }) => [
          module,
          keyBy(components, item => item.componentName),
        ]),
      ),
  )
export const createOrderApi = (creation: OrderCreation) =>
  post<CreationReply>(
    `${ORDER}/order/create_multi_order`,
    toCreationRequest(creation, storage.get('sendUrlStaffId')),
  ).then(toCreatedOrders)
export const orderInfoAfterPayApi = (orderNums: string[]) =>
  read<PaidOrderReply[] | undefined>(`${ORDER}/order/order_pay_after_detail`, { orderNums }).then(orEmpty)

export interface OrderListQuery extends Paging {
  status: TabStatus
  module?: string
  cityId?: string | number
}

interface OrderListReply {
  data?: OrderReply[] | Record<string, OrderReply>
  total?: number
}

export const getOrderListApi = ({ cityId = 0, ...query }: OrderListQuery) =>
  get<OrderListReply | undefined>(`${ORDER}/order/order_list`, {
    resourceIds: orderButtonIds().join(),
    cityId,
    ...query,
    platform: ORDER_PLATFORM,
  }).then(({ data = [], total = 0 } = {}) => ({ list: listOf(Object.values(data), handleOrderData), total }))
export const cancelOrderApi = (orderNum: string) => post<void>(`${ORDER}/order/cancel`, { orderNo: orderNum })
export const deleteOrderApi = (orderNum: string) =>
  post<boolean | undefined>(`${ORDER}/order/delete`, { orderNo: orderNum })
export const bindOrderApi = (orderNum: string) =>
  post<void>(`${ORDER}/order/bind_user`, { orderNo: orderNum })
/** Whether the customer has orders of the family line, which are listed separately. */
export const hasFamilyOrder = () =>
  get<{ showJump?: boolean } | undefined>(`${ORDER}/order/order_list_jump`).then(reply => !!reply?.showJump)
/** @unused */
export const getAggregateOrderRetail = (orderNum: string) =>
  get<{ aggregateOrderNo: string }>(`${ORDER}/order/aggregate_order_detail`, { orderNo: orderNum })

/** The orders behind a payment link. `groupOrderNum` is the code in the link. */
export const getEncodeGroupOrderDetailApi = (groupOrderNum: string) =>
  get<GroupOrderReply>(`${ORDER}/order_other/encode_group_order_detail`, { groupOrderNum }).then(toGroupOrder)
export const getEncodeOfflineOrderDetailApi = (encodeOrderNum: string) =>
  get<OfflineOrderReply>(`${ORDER}/order_other/encode_offline_order_detail`, { encodeOrderNum }).then(
    toOfflineOrder,
  )

/** One list of activities per order. */
export const getOrderActivityApi = (params: {
  orderNums?: string[]
  orderIds?: number[]
  position: 'payment_success' | 'photo_for_download'
}) =>
  read<{ data?: Parameters<typeof handleActivityList>[0][] } | undefined>(`${ORDER}/order/activity_list`, {
    ...params,
    platform: ORDER_PLATFORM,
  }).then(reply => listOf(reply?.data, handleActivityList))

export const getRetailOrderCodeApi = (goodsOrderNum: string) =>
  get<{ code: string; expireTime?: string }>(`${ORDER}/order_other/get_retail_order_code`, {
    orderNo: goodsOrderNum,
  })
/** Undefined when no gift is due. */
export const getBirthGiftApi = () =>
  get<(BirthGiftReply & { host?: string }) | undefined>(
    '/appointment_platform/user/user_member/get_birth_gift',
  ).then(gift => (gift?.productName ? birthGiftToTake(gift, gift.host ?? '') : undefined))
export const getRetailInfo = (params: { welfareId: number | string; orderNo?: string }) =>
  get<ExchangedRetailReply>('/project_crm/mobile/milestone_welfare/get_exchanged_retail_info', params).then(
    handleInfoAndRetailInfo,
  )

/** The state of a music membership that was bought with a shoot. */
export const queryCreateWyyMemberStatusApi = (params: {
  orderNum: string
  productId: number
  saleSkuId?: number
}) =>
  read<MusicExchangeState | undefined>(
    '/appointment_platform/third_party/cloud_music/query_create_member_status',
    params,
  )

/** Two points per star; 0 for questions that were not asked. */
export interface NpsAnswers {
  npsAll: number
  npsReceptionist: number
  npsCameraman: number
  npsDresser: number
  npsRetoucher: number
  retoucherCommunication: number
  retoucherResponse: number
  photoSatisfaction: number
  npsNote: string
  isShare: 0 | 1
}

/** Whether the order was rated. */
export const npsStatusApi = (orderNum: string) => get<boolean | undefined>(`${NPS}/status`, { orderNum })
/** @unused */
export const getNpsStaffApi = (orderNum: string) => get<object>(`${NPS}/get_nps_question`, { orderNum })
export const createNpsApi = (answers: NpsAnswers, orderNum: string) =>
  post<void>(`${NPS}/create_nps`, { ...answers, orderNum })
/** Whether the order gets the short form of the rating, and whether it is due. */
export const nps2StatusApi = (orderNum: string) =>
  get<{ hitGrayRuleType?: boolean; hitGrayRuleActionType?: boolean } | undefined>(
    `${ORDER}/order/order_hit_gray_rule_detail`,
    { orderNum },
  ).then((rule = {}) => rule)
export const createNps2Api = ({ orderId, isJoinShare }: { orderId: number; isJoinShare: boolean }) =>
  post<void>(`${ORDER}/order/confirm_service_completed`, { orderId, isJoinShare: Number(isJoinShare) })
/** Services that the customer has not confirmed as complete. */
export const checkServiceConfirmApi = (orderNum: string) =>
  get<object[] | undefined>(`${SALES_SKU}/get_need_complete_sku_list`, { orderNo: orderNum }).then(orEmpty)
export const createServiceConfirmApi = (orderNum: string) =>
  post<void>(`${SALES_SKU}/set_service_completed`, { orderNo: orderNum })
/** The two calls above, for the family line. */
export const checkIsConfirm = (orderNum: string) =>
  read<boolean | undefined>('/bsc-support/order/serviceCompleted/isConfirm', { orderNo: orderNum })
export const confirmService = (orderNum: string) =>
  post<void>('/bsc-support/order/serviceCompleted/confirm', { orderNo: orderNum })

/** @unused */
export const submitInfoDorve = (guest: object) =>
  post<void>('/project_dorvek/user/user/create_guest_information_h5', guest)
