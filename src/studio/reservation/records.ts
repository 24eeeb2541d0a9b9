import { randomId } from '@/core/random'
import type { StoreType } from '../brands/records'
import type { CartItem, CartService, NodeMap, PriceSource } from '../price/records'

/** One visit to one store. */
export interface ReserveOrder {
  /** That of the order whose time is changed, else of its own. */
  id: string
  /** The order that exists already; empty for a new booking. */
  orderNum: string
  storeType: StoreType
  cityId: string
  /** None until one is chosen. */
  storeId?: number
  /** The stores to choose from; empty when every store of the line will do. */
  storeList: CandidateStore[]
  /** "2026-12-28 11:00:00", empty until one is chosen. */
  reserveTime: string
  /** Store and time are chosen. */
  isSelected: boolean
  products: ReserveProduct[]
  /** The prices of its own day; without them, `reserveNodeMap` holds. */
  nodes?: NodeMap
  /** The chosen time belongs to an activity. */
  activityInfo?: { activityId: number; activityType: 'appointment' }
  /** From when on photos can be looked at. */
  noticeTime?: string
  onlyWorkDay?: boolean
  /** What an employee's booking says of its activity. */
  orderExtend?: object
}

export interface CandidateStore {
  storeId: number
  name: string
  type: StoreType
  priceAreaId: number
  distance?: number
  tags?: string[]
  weight?: number
}

/** A product as it is booked. */
export interface ReserveProduct extends CartItem {
  /** The SKU; of a retail article, the SKU that is handed over. */
  productId: number
  /** What was chosen beside the product itself. */
  productName?: string
  /** The product's own name. */
  categoryName?: string
  img?: string
  subpackageImg?: string
  subpackageName?: string
  price?: number
  priceFrom?: PriceSource
  services: ReserveService[]
  useCoupon?: boolean
  isRecommendProduct?: boolean
  /** Under these numbers the trade back end keeps the prices of the chosen day. */
  skuAdjustPriceNo?: string | null
  skuJxjyAdjustPriceNo?: string | null
}

export interface ReserveService extends CartService {
  serviceId: number
  groupName?: string
  skuAdjustPriceNo?: string | null
  /** A retail article, as lists of what was bought show it. */
  retailProData?: { name: string; image?: string; num: number | Record<string, number>; salePrice?: number }
}

export const newReserveOrder = (
  booking: Pick<ReserveOrder, 'cityId' | 'storeType' | 'products'> & Partial<ReserveOrder>,
): ReserveOrder => ({
  id: randomId(16),
  orderNum: '',
  storeList: [],
  reserveTime: '',
  isSelected: false,
  ...booking,
})

/** Products of a sub-package are booked together, as one. */
export const isStandalone = ({ isEntity, subPackageId }: CartItem) => !isEntity && !subPackageId

/** An employee's booking is one of a limited time. */
export const RESERVATION_CHANNEL = { NORMAL: 'normal', TIME_LIMITED: 'limited_time_buy' } as const
export type ReservationChannel = (typeof RESERVATION_CHANNEL)[keyof typeof RESERVATION_CHANNEL]
