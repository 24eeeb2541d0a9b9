import { round2, sumMoney } from '@/core/money'
import { toAmount } from '@/core/replies'
import { today } from '@/core/time'
import { isFamilyLine, isGoldLine } from '../brands/records'
import { handleActivityList } from './activities'
import { handleLookPhotoAppointment, type LookPhotoAppointment, placeOf } from './lookPhoto'
import type { OrderLineReply, OrderReply } from './reply'
import { handleOrderRetailOrder } from './retail'
import { type HomeOrderStage, ORDER_STATE_TEXTS, PENDING_STATE_TEXTS } from './vocabulary'

export type Order = ReturnType<typeof handleOrderData>

/** Orders by number. */
export type OrderMap = Record<string, Order>

/** Refunded, or being refunded. */
export const isRefunded = ({ state }: Order) => state === 'refunding' || state === 'closed_by_refund'

/** The current order on the home page. */
export interface HomeOrder {
  indexStatus: HomeOrderStage
  /** The number of orders ahead in the store's queue. */
  pendingSort: number
  displayType?: string
  orderInfo: Order
}

/**
 * Before the shoot, the text "0.00" still offers a refund, which then explains that nothing can be paid back.
 * The number 0 means that no refund is offered, unless a coupon or product card has paid the whole order.
 */
const hasRefund = ({ status, paymentInfo: { allowRefundMoney: amount, realMoney } }: OrderReply) =>
  status === 'wait_shooting' ? amount !== 0 || !toAmount(realMoney) : Number(amount) !== 0

/** Converts an order for all pages: amounts are added up, states become text. */
export function handleOrderData(reply: OrderReply) {
  const { userInfo, paymentInfo: paid, storeInfo: store, withRetailOrder: withRetail } = reply
  const { retailRealPay, retailOriginalPay, ...retail } = handleOrderRetailOrder(
    reply.status,
    withRetail?.retailOrderList,
  )
  const realPay = sumMoney(toAmount(paid.realMoney), retailRealPay)
  const originalPay = sumMoney(toAmount(paid.money), retailOriginalPay)
  const lines = keptLines(reply)
  const returnsGoods = withRetail?.isRefundTheGoods === true
  const lookPhotoAppointment = handleLookPhotoAppointment(reply.lookPhotoInfo)
  const isInvoiced = Number(reply.invoiceId ?? 0) !== 0

  return {
    id: reply.orderId,
    num: reply.orderNo,
    type: reply.type,
    state: reply.status,
    pendingState: reply.pendingStatus,
    stateText: stateText(reply, lookPhotoAppointment),
    createdAt: reply.createdAt,
    reserveTime: reply.reserveTime ?? '',
    serviceComplete: reply.serviceCompletedAt,
    /** Start of the time limit for payment. */
    noPayStartAt: reply.firstClickTime || reply.createdAt,

    userName: userInfo.userName,
    birth: userInfo.userBirthday,
    sex: userInfo.userSex,
    contact: userInfo.contact,

    storeId: store.storeId,
    storeCityId: store.storeCityId,
    storeName: store.storeName ?? '',
    storeType: store.storeType,
    storePhone: store.storePhone,
    storeAddress: store.storeAddress,
    storeLocation: placeOf(store.storeLocation),
    storeMapUrl: store.storeMapUrl,
    goldStore: isGoldLine(store.storeType),
    showGlobalPhone: !store.noGlobalPhone,
    prepareShootRemindType: store.prepareShootRemindType,

    productInfo: resetProdInfo(lines),
    realPay,
    originalPay,
    realPayText: realPay.toFixed(2),
    totalDiscount: round2(originalPay - realPay),
    coupon: sumMoney(...lines.map(deductionOf)),
    giftCardPayMoney: toAmount(paid.giftCardPayMoney),
    /** Due after a change of the order. */
    needPayMoney: toAmount(reply.orderDiffInfo?.needPayMoney),
    diffInfo: reply.orderDiffInfo,
    allowRefundMoney: toAmount(paid.allowRefundMoney),
    allowRefund: reply.status === 'wait_shooting' ? toAmount(paid.allowRefundMoney) : 0,
    isRefund: hasRefund(reply) || returnsGoods,
    invoiceState: `${isInvoiced ? '已' : '暂未'}开具发票`,
    /** Gift-card money is not invoiced. */
    invoiceAble: !isInvoiced && toAmount(paid.realMoney) > toAmount(paid.giftCardPayMoney),

    ...retail,
    host: withRetail?.retailHost ?? '',
    isRetailTake: withRetail?.isTakeTheGoods === true,
    retailType: returnsGoods ? 'retailList' : 'onlyShoot',
    originRetailOrders: withRetail,

    lookPhotoAppointment,
    lookPhotoOnlineInfo: lookPhotoOnlineInfo(reply.lookPhotoConfig),
    isBigOrder: !!reply.lookPhotoInfo?.isBigOrder,
    isFinishOnlinePhoto: reply.firstWatchFinishType === 'online',

    selectClothesStatus: reply.shootingBeforeChoose?.needChooseCloth || -1,
    /** 1: poses can be chosen; 2: the chosen poses can be viewed. */
    selectPosesStatus: reply.shootingBeforeChoose?.needChoosePoses,
    needChoosePosesProds: reply.shootingBeforeChoose?.needChooseProducts,

    modifyCount: Number(reply.modifyCount ?? 0),
    canContinueModify: reply.canContinueModify,
    isAllowedChangeStore: reply.isAllowedChangeStore,
    changeStoreNotice: reply.changeStoreNotice,
    commissionTag: reply.commissionTag,
    ...reply.orderShowInfo,

    isPc: reply.from === 'pc',
    platform: reply.platform,
    orderChannel: reply.orderChannel,
    orderSource: reply.activityInfo?.activityType ?? '',
    extend: reply.activityInfo ?? {},
    isLimitBuy: reply.channel === 1,
    isRetakeOrder: !!reply.isRetakeOrder,

    birthGiftStatus: reply.birthGiftStatus,
    isShare: reply.isShare,
    shareOrderId: reply.shareOrderId,
    orderSn: reply.orderSn,
    isShowSatisfactionEvaluation: reply.isShowSatisfactionEvaluation,
    satisfactionEvaluationUrl: reply.satisfactionEvaluationUrl,
    /** Offers the sister service for retouching. */
    tindraShou: reply.isShowShowPic,
    isShowShowPicPreferential: reply.isShowShowPicPreferential,
    hasCharmWorkplaceProduct: reply.hasCharmWorkplaceProduct,
    activityList: handleActivityList({
      orderId: reply.orderId,
      orderNum: reply.orderNo,
      marketingActivityList: reply.marketingActivityList,
    }),
  }
}

/** In an active order, leaves out additions that are unpaid or refunded. */
function keptLines({ status, products = [] }: OrderReply) {
  const isOver = ['closed_by_refund', 'closed', 'canceled', 'submitted'].includes(status)
  if (isOver) return products
  return products.filter(line => line.status !== 'submitted' && line.status !== 'closed_by_refund')
}

const deductionOf = ({ couponPreferential, productCardPreferential }: OrderLineReply) =>
  sumMoney(
    toAmount(couponPreferential?.couponDeductionMoney),
    toAmount(productCardPreferential?.productCardPreferentialMoney),
  )

const resetProdInfo = (lines: OrderLineReply[]) =>
  lines.map(line => ({
    id: line.productId,
    name: line.productName,
    img: line.productImage,
    num: line.num,
    peopleNum: line.peopleNum,
    originalPrice: toAmount(line.productTotalMoney),
    realPay: toAmount(line.productTotalRealMoney),
    services: (line.service ?? []).map(({ serviceId, peopleNum, num }) => ({
      id: serviceId,
      peopleNum,
      num,
    })),
    productNote: noteOf(line),
    productText: withServices(line.productName, line.service),
    orderType: line.order_type,
    hasRetakeProduct: line.hasRetakeProduct,
    subPackageId: line.subPackageId,
    thirdPartyProductType: line.thirdPartyProductType,
    saleSkuId: line.saleSkuId,
    photosNum: line.photosNum,
  }))

/** "形象照-精修,形象照-化妆", or only the name. */
export const withServices = (name: string, services: { name: string }[] = []) =>
  services.map(service => `${name}-${service.name}`).join(',') || name

/** The additions to a product: services, extra photos, paid upgrades. */
export function noteOf(
  { service = [], jxjyService = [], upgradeService = [] }: OrderLineReply,
  joiner = '，',
) {
  const prints = jxjyService.map(({ jxjyNum, gongGeService = [] }) =>
    [gongGeService.map(({ name }) => name).join('-'), jxjyNum ? `加修加印*${jxjyNum}` : '']
      .filter(Boolean)
      .join('-'),
  )
  const upgrades = upgradeService
    .filter(({ status }) => status === 'paid')
    .map(({ name, num }) => `${name}*${num}`)
  return [...service.map(({ name }) => name), ...prints, ...upgrades].filter(Boolean).join(joiner)
}

function stateText(reply: OrderReply, viewing: LookPhotoAppointment) {
  if (reply.reserveTime?.startsWith(today()) && reply.status === 'wait_shooting') return '待签到'
  if (reply.pendingStatus === 'wait_looking') {
    if (isFamilyLine(reply.storeInfo.storeType)) return '等待看片'
    return viewing.appointmentInfo ? '等待到店看片' : '待看片确认'
  }
  if (reply.status === 'finished') return reply.serviceCompletedAt ? '已完成' : '待评价'
  return (reply.pendingStatus && PENDING_STATE_TEXTS[reply.pendingStatus]) || ORDER_STATE_TEXTS[reply.status]
}

/** Viewing online is being rolled out in steps. */
const lookPhotoOnlineInfo = (config: OrderReply['lookPhotoConfig'] = {}) => ({
  hitLookPhotoGray: !!config.lookPhotoGrayType,
  isShowOnlineLookPhotoNotice: !!config.onlineLookPhotoNoticeType,
  onlineLookPhotoNoticeText: config.onlineLookPhotoNoticeText ?? '',
  watchPicOrderNum: config.watchPicOrderNum,
})
