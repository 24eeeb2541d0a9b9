import type { OrderPlatform, OrderState, PendingState, RetailState } from '../../src/studio/order/vocabulary'
import type { Delivery } from './delivery'
import type { GiftPayment } from './giftMoney'
import type { Appointments, OrderTraits } from './orderTraits'
import type { Setting } from './pictures'

type OrderStatus = Exclude<OrderState, 'no_submit'>

export interface OrderPhoto {
  photoId: number
  path: string
  skuId: number
  /** The print size as text. */
  sizeData?: string
  /** This product was shot again. */
  isRetake?: boolean
}

export interface Order extends Appointments, OrderTraits {
  orderId: number
  orderNo: string
  userId: number
  storeId: number
  status: OrderStatus
  /** The state of the photos after the shoot. */
  pendingStatus?: PendingState
  createdAt: string
  reserveTime: string
  lines: OrderLine[]
  /** In yuan: the sum of the lines, and the amount after discounts. */
  money: number
  realMoney: number
  photos: OrderPhoto[]
  delivery?: Delivery

  /** The person in the photos. Default: the customer. */
  shooter?: { userName: string; userBirthday: string; userSex: string; contact: string }
  note?: string
  platform?: OrderPlatform
  /** Shared by orders from one checkout. */
  aggregateOrderNo?: string
  /**
   * In yuan. `rules` includes `people`. The coupon or product card is reserved until the order is closed.
   */
  discounts?: {
    couponId?: number
    coupon: number
    productCard: number
    package: number
    people: number
    rules: number
  }
  /** The part of `realMoney` that gift cards paid. */
  giftMoney?: GiftPayment
  retailOrders?: RetailOrder[]

  refundAccount?: string
  rated?: boolean
  serviceConfirmed?: boolean
}

export interface OrderLine {
  skuId: number
  /** Before discounts, with services and extra photos. */
  price: number
  people: number
  num?: number
  subPackageId?: number
  services?: { serviceId: number; name: string; peopleNum: number; num: number }[]
  extraPhotos?: number
}

/** Goods that were bought with a shoot, paid separately. */
export interface RetailOrder {
  orderId: number
  orderNo: string
  status: RetailState
  money: number
  realMoney: number
  giftMoney?: GiftPayment
  /** `price` is for all pieces, `image` an absolute address. */
  articles: {
    skuId: number
    name: string
    skuName: string
    image: string
    price: number
    num: number
    /** Made to order and sent by post; the link opens its designer. */
    isCustomized?: boolean
    link?: { content: string; jumpUrl: string }
  }[]
  /** Articles that the customer has collected already. */
  pickedUp?: string[]
  isPartlyRefunded?: boolean
}

/** A seeded order without its number and prices. */
export interface Draft extends Omit<
  Order,
  'orderId' | 'orderNo' | 'createdAt' | 'reserveTime' | 'lines' | 'money' | 'realMoney' | 'photos'
> {
  created: number
  reserved: number
  skuIds: number[]
  people?: number
  discount?: number
  photos?: Setting[]
}
