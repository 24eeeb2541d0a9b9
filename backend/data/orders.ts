import type { OrderPlatform, OrderState, PendingState, RetailState } from '../../src/studio/order/vocabulary'
import type { Delivery } from './delivery'
import type { GiftPayment } from './giftMoney'
import type { Appointments, OrderTraits } from './orderTraits'
import type { Setting } from './pictures'

/** How the services spell what an order has come to. */
type OrderStatus = Exclude<OrderState, 'no_submit'>

export interface OrderPhoto {
  photoId: number
  path: string
  skuId: number
  /** The size of its print, in words. */
  sizeData?: string
  /** Its product was shot again. */
  isRetake?: boolean
}

export interface Order extends Appointments, OrderTraits {
  orderId: number
  orderNo: string
  userId: number
  storeId: number
  status: OrderStatus
  /** How far the photos are, once they are taken. */
  pendingStatus?: PendingState
  createdAt: string
  reserveTime: string
  lines: OrderLine[]
  /** In yuan: the sum of the lines, and what is paid of it after discounts. */
  money: number
  realMoney: number
  photos: OrderPhoto[]
  delivery?: Delivery

  /** Who is photographed; without one, the customer. */
  shooter?: { userName: string; userBirthday: string; userSex: string; contact: string }
  note?: string
  platform?: OrderPlatform
  /** Shared by the orders that were made together. */
  aggregateOrderNo?: string
  /** In yuan. `rules` includes `people`; the coupon or product card is held until the order is closed. */
  discounts?: {
    couponId?: number
    coupon: number
    productCard: number
    package: number
    people: number
    rules: number
  }
  /** The part of `realMoney` that came from gift cards. */
  giftMoney?: GiftPayment
  retailOrders?: RetailOrder[]

  refundAccount?: string
  rated?: boolean
  serviceConfirmed?: boolean
}

export interface OrderLine {
  skuId: number
  /** Before discounts, with its services and extra photos. */
  price: number
  people: number
  num?: number
  subPackageId?: number
  services?: { serviceId: number; name: string; peopleNum: number; num: number }[]
  extraPhotos?: number
}

/** Goods that were bought with a shoot. Their money is no part of the shoot's. */
export interface RetailOrder {
  orderId: number
  orderNo: string
  status: RetailState
  money: number
  realMoney: number
  giftMoney?: GiftPayment
  /** `price` is that of all pieces, `image` a whole address. */
  articles: {
    skuId: number
    name: string
    skuName: string
    image: string
    price: number
    num: number
    /** Made to order and sent home; the link leads to where it is designed. */
    isCustomized?: boolean
    link?: { content: string; jumpUrl: string }
  }[]
  /** The names of the articles that were handed over before the others. */
  pickedUp?: string[]
  isPartlyRefunded?: boolean
}

/** A seeded order, before it has a number and prices. */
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
