import { orderBy } from 'es-toolkit'
import type { HomeOrderReply } from '../../src/studio/order/api'
import type { FamilyViewing } from '../../src/studio/order/lookPhotoApi'
import type { OrderReply } from '../../src/studio/order/reply'
import type { HomeOrderStage, MusicExchangeState } from '../../src/studio/order/vocabulary'
import type { Chain } from '../data'
import { MOST_MOVES, toViewingReply } from '../data/appointments'
import { TEA_TIME } from '../data/bookingActivities'
import type { Order } from '../data/orders'
import { PICTURES } from '../data/pictures'
import { poseChoiceOf } from '../data/poses'
import { dateText } from '../data/times'
import { Refusal, type Replies } from '../reply'
import { purchaseOf } from './purchaseReply'
import { orderOf, ordersOf } from './ownOrders'

export const orders: Replies = {
  'GET /appointment_platform/order/order/consume_store_ids': call => {
    const shot = ordersOf(call).filter(order => order.photos.length > 0)
    return [...new Set(shot.map(({ storeId }) => storeId))]
  },

  'GET /appointment_platform/order/order/index_order': (call): HomeOrderReply | undefined => {
    // the order with the latest change comes first
    for (const order of orderBy(ordersOf(call), [order => order.advancedAt ?? order.createdAt], ['desc'])) {
      const indexStatus = stageOf(call.chain, order)
      if (indexStatus) return { indexStatus, pendingSort: 0, orderInfo: toOrderReply(call.chain, order) }
    }
    return undefined
  },

  'GET /appointment_platform/order/order/order_detail': (call): OrderReply =>
    toOrderReply(call.chain, orderOf(call)),
  // this chain's stores are never full
  'GET /project_crm/activity/reservation_anytime/check': ({ data }) =>
    Number(data.activity_id) !== WORKDAY_CAMPAIGN,

  'POST /appointment_platform/appointment/appointment_look_photo/cancel_appointment_time': call => {
    const { viewing, status } = orderOf(call)
    if (status !== 'working' || !viewing?.booked) throw new Refusal('这个订单没有看片预约')
    return delete viewing.booked
  },
  'GET /project_support_domain/order/order/look': (call): FamilyViewing | undefined =>
    orderOf(call).viewing && {
      hideLiveLookPhoto: false,
      jumpDTO: { miniAppId: 'wx-family', miniAppPath: '/pages/order/index' },
      storeInfo: { wxGroupImg: `${PICTURES}/order/store-group.png` },
    },

  'POST /project_dorvek/user/user/create_guest_information_h5': ({ chain, data }) =>
    chain.guests.push(data) > 0,

  // the music partner's own pages grant the membership
  'POST /appointment_platform/third_party/cloud_music/query_create_member_status': (
    call,
  ): MusicExchangeState => {
    if (orderOf(call).musicSkuId !== call.data.productId) throw new Refusal('这个产品不含黑胶VIP')
    return 'wait_exchange'
  },
}

/** A campaign whose orders are shot on weekdays only. */
const WORKDAY_CAMPAIGN = 61
const CAMPAIGN_IDS = { limited_time_buy: WORKDAY_CAMPAIGN, join_group: 62 }

/** The step that the home page shows for an order. */
function stageOf(chain: Chain, order: Order): HomeOrderStage | undefined {
  const { status, pendingStatus, viewing } = order
  const isToday = (time: string) => time.startsWith(dateText(Date.now()))
  if (status === 'submitted') return status
  if (status === 'wait_shooting') return isToday(order.reserveTime) ? 'wait_shooting_sign' : status
  if (status === 'finished')
    return order.advancedAt && !order.rated && !order.serviceConfirmed ? status : undefined
  if (status !== 'working') return undefined
  if (pendingStatus !== 'wait_looking') return STAGES_IN_WORK.find(stage => stage === pendingStatus)
  if (!viewing?.booked) return 'finish_repair_photo'
  if (toViewingReply(chain, order)?.isOverLookPhotoTime) return 'over_look_photo'
  return isToday(viewing.booked.time) ? 'look_photo_reserve' : 'wait_looking'
}

const STAGES_IN_WORK = [
  'wait_make_up',
  'make_up',
  'wait_photography',
  'repair_photo',
  'picture_online',
] as const

/** What the app gets of an order, on every page but the invoices. */
export function toOrderReply(chain: Chain, order: Order): OrderReply {
  const customer = chain.customers.find(({ userId }) => userId === order.userId)!
  const { name: userName, birth: userBirthday, sex: userSex, phone: contact } = customer.profile
  return {
    orderId: order.orderId,
    orderNo: order.orderNo,
    status: order.status,
    pendingStatus: order.pendingStatus,
    createdAt: order.createdAt,
    reserveTime: order.reserveTime.slice(0, 16),
    modifyCount: order.moves ?? 0,
    canContinueModify: (order.moves ?? 0) < MOST_MOVES,
    isAllowedChangeStore: !order.keepsStore,
    changeStoreNotice: order.keepsStore ? '这个订单只能在本店拍摄' : undefined,
    lookPhotoInfo: toViewingReply(chain, order),
    userInfo: order.shooter ?? { userName, userBirthday, userSex, contact },
    storeInfo: chain.stores.find(({ storeId }) => storeId === order.storeId)!,
    platform: order.platform,
    invoiceId: order.invoiceId,
    firstWatchFinishType: order.delivery?.viewedOnline ? 'online' : undefined,
    ...purchaseOf(chain, order),
    ...originOf(order),
    ...offersOf(chain, order),
  }
}

const originOf = ({
  channel,
  madeAtDesk,
  campaign,
  isRetake,
  movedLate,
  isStoreGroup,
}: Order): Partial<OrderReply> => ({
  type: isStoreGroup ? 'store_group' : undefined,
  orderChannel: channel,
  from: madeAtDesk ? 'pc' : undefined,
  activityInfo: campaign && { activityType: campaign, activityId: CAMPAIGN_IDS[campaign] },
  channel: Number(campaign === 'limited_time_buy'),
  isRetakeOrder: isRetake,
  commissionTag: movedLate,
})

function offersOf(chain: Chain, order: Order): Partial<OrderReply> {
  const isViewing = order.pendingStatus === 'picture_online'
  return {
    shootingBeforeChoose: poseChoiceOf(chain, order),
    birthGiftStatus: order.birthGift ?? 'none',
    marketingActivityList: order.activityId ? [TEA_TIME.ofOrder] : [],
    isShowShowPic: order.offersTindra,
    isShowShowPicPreferential: order.offersTindra,
    lookPhotoConfig: {
      lookPhotoGrayType: order.inViewingTrial ? 'mini_program' : undefined,
      onlineLookPhotoNoticeType: isViewing ? 'message' : undefined,
      onlineLookPhotoNoticeText: isViewing ? '看片师已回复，请查看修改' : undefined,
      watchPicOrderNum: `WP${order.orderId}`,
    },
    serviceCompletedAt: order.serviceConfirmed ? (order.advancedAt ?? order.reserveTime) : undefined,
    isShare: order.delivery?.isShare,
    shareOrderId: chain.posts.find(({ orderNo }) => orderNo === order.orderNo)?.contentId,
    isShowSatisfactionEvaluation: order.asksEvaluation,
    orderSn: { needSubmit: order.asksSurvey },
  }
}
