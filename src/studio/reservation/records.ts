import { randomId } from '@/core/random'
import type { StoreType } from '../brands/records'
import type { CartItem, CartService, NodeMap, PriceSource } from '../price/records'

/** One visit to one store. */
export interface ReserveOrder {
  /** A new id, or that of the existing order. */
  id: string
  /** Empty for a new booking. */
  orderNum: string
  storeType: StoreType
  cityId: string
  /** Undefined until chosen. */
  storeId?: number
  /** The stores to choose from. Empty for all stores of the brand line. */
  storeList: CandidateStore[]
  /** "2026-12-28 11:00:00"; empty until chosen. */
  reserveTime: string
  /** Whether store and time are chosen. */
  isSelected: boolean
  products: ReserveProduct[]
  /** Prices for the chosen day. Default: `reserveNodeMap` of `useReservation`. */
  nodes?: NodeMap
  /** The marketing activity of the chosen time. */
  activityInfo?: { activityId: number; activityType: 'appointment' }
  /** When the photos can be viewed. */
  noticeTime?: string
  onlyWorkDay?: boolean
  /** Activity data of an employee's booking. */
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

/** A product in a booking. */
export interface ReserveProduct extends CartItem {
  /** The SKU's id, also for goods. */
  productId: number
  /** The names of the chosen options. */
  productName?: string
  /** The product's name. */
  categoryName?: string
  img?: string
  subpackageImg?: string
  subpackageName?: string
  price?: number
  priceFrom?: PriceSource
  services: ReserveService[]
  useCoupon?: boolean
  isRecommendProduct?: boolean
  /** Price numbers for the chosen day, see `getAdjustPriceNo`. */
  skuAdjustPriceNo?: string | null
  skuJxjyAdjustPriceNo?: string | null
}

export interface ReserveService extends CartService {
  serviceId: number
  groupName?: string
  skuAdjustPriceNo?: string | null
  /** Goods as order lists show them. */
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

/** False for goods, and for products of a package, which are booked together. */
export const isStandalone = ({ isEntity, subPackageId }: CartItem) => !isEntity && !subPackageId

/** Employees' bookings belong to the limited-time channel. */
export const RESERVATION_CHANNEL = { NORMAL: 'normal', TIME_LIMITED: 'limited_time_buy' } as const
export type ReservationChannel = (typeof RESERVATION_CHANNEL)[keyof typeof RESERVATION_CHANNEL]
