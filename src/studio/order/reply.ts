import type { Amount } from '@/core/replies'
import type { StoreType } from '../brands/records'
import type { ActivityReply } from './activities'
import type { LookPhotoReply } from './lookPhoto'
import type { RetailOrderReply } from './retail'
import type { BirthGiftState, OrderChannel, OrderPlatform, OrderState, PendingState } from './vocabulary'

/** An order in the back end's format. List, detail and home page share it. */
export interface OrderReply {
  orderId: number
  orderNo: string
  type?: string
  status: OrderState
  pendingStatus?: PendingState
  /** "2026-12-26 10:00" */
  reserveTime?: string
  createdAt: string
  firstClickTime?: string
  serviceCompletedAt?: string

  userInfo: { userName?: string; userBirthday?: string; userSex?: string; contact?: string }
  paymentInfo: {
    money?: Amount
    realMoney?: Amount
    giftCardPayMoney?: Amount
    allowRefundMoney?: Amount
    reachedMoney?: Amount
  }
  storeInfo: OrderStoreReply
  products?: OrderLineReply[]

  orderDiffInfo?: OrderDiffReply
  withRetailOrder?: {
    retailHost?: string
    isTakeTheGoods?: boolean
    isRefundTheGoods?: boolean
    retailOrderList?: RetailOrderReply[]
  }
  lookPhotoInfo?: LookPhotoReply
  lookPhotoConfig?: {
    lookPhotoGrayType?: string
    onlineLookPhotoNoticeType?: string
    onlineLookPhotoNoticeText?: string
    watchPicOrderNum?: string
  }
  marketingActivityList?: ActivityReply[]
  activityInfo?: { activityType?: string; activityId?: number }
  shootingBeforeChoose?: { needChooseCloth?: number; needChoosePoses?: number; needChooseProducts?: number[] }
  orderShowInfo?: { isShowModifyReserveButton?: boolean; isShowRefundButton?: boolean }
  orderSn?: { needSubmit?: boolean; orderSign?: string }

  invoiceId?: Amount
  modifyCount?: Amount
  canContinueModify?: boolean
  isAllowedChangeStore?: boolean
  changeStoreNotice?: string
  commissionTag?: boolean
  isShare?: boolean
  shareOrderId?: number
  from?: string
  platform?: OrderPlatform
  orderChannel?: OrderChannel
  channel?: number
  firstWatchFinishType?: 'online' | 'offline'
  birthGiftStatus?: BirthGiftState
  isRetakeOrder?: boolean
  isShowShowPic?: boolean
  isShowShowPicPreferential?: boolean
  hasCharmWorkplaceProduct?: boolean
  isShowSatisfactionEvaluation?: boolean
  satisfactionEvaluationUrl?: string
}

/** The unpaid amount of an order, and its parts. */
export interface OrderDiffReply {
  needPayMoney?: Amount
  productInfo?: Pick<OrderLineReply, 'productImage' | 'productName' | 'productTotalMoney'>[]
  couponDeductionMoney?: Amount
  productCardDeductionMoney?: Amount
  giftCardPayMoney?: Amount
  packageDiscountMoney?: Amount
  peopleDiscountMoney?: Amount
  /** By all rules, including those per person. */
  globalDiscountMoney?: Amount
}

interface OrderStoreReply {
  storeId: number
  storeCityId: number
  storeName: string
  storePhone: string
  storeAddress: string
  storeType: StoreType
  /** "lng,lat" */
  storeLocation?: string
  storeMapUrl?: string
  noGlobalPhone?: boolean
  prepareShootRemindType?: string
}

export interface OrderLineReply {
  productId: number
  productName: string
  productImage: string
  productTotalMoney?: Amount
  productTotalRealMoney?: Amount
  num: number
  peopleNum: number
  photosNum?: number
  /** The state of the line, which differs for additions. */
  status?: OrderState
  order_type?: string
  service?: { serviceId: number; name: string; peopleNum: number; num: number }[]
  /** Extra retouched photos and prints. */
  jxjyService?: { jxjyNum?: number; gongGeService?: { name: string }[] }[]
  upgradeService?: { name: string; num: number; status: string }[]
  couponPreferential?: { couponDeductionMoney: Amount }
  productCardPreferential?: { productCardPreferentialMoney: Amount }
  hasRetakeProduct?: boolean
  subPackageId?: number
  thirdPartyProductType?: string
  saleSkuId?: number
}

/** An order right after its payment. */
export type PaidOrderReply = Pick<
  OrderReply,
  'orderId' | 'reserveTime' | 'products' | 'withRetailOrder' | 'hasCharmWorkplaceProduct'
> & {
  /** `wxGroupImg` is the QR code of the store's WeChat group. */
  storeInfo: OrderStoreReply & { wxGroupImg?: string }
}
