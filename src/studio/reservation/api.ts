import { type CallOptions, read } from '@/core/request'
import type { StoreType } from '../brands/records'
import type { CartItem } from '../price/records'
import type { SkuChoice } from '../sku/records'
import type { MatchReply } from './plans'

/** The products to book: cart entries, or options for the slots of a package. */
export interface ReservationCheck {
  brand: StoreType
  cityId: string
  storeId?: number
  skus: { shopCartId: number }[] | Partial<SkuChoice>[]
}

export const checkReservationApi = (params: ReservationCheck, options?: CallOptions) =>
  read<boolean>('/bsc-guide/reservation/check', params, options)

interface MatchStore {
  storeId: number
  sort: number
  distance: number
}
type MatchProduct = CartItem & { jxjy: { jxjyNum: number; peopleNum: number }[] }

/** Asks which stores can shoot which products, for bookings that may need several stores. */
export const multiMatchStoresApi = (params: {
  blueStores: MatchStore[]
  blueProducts: MatchProduct[]
  goldStores: MatchStore[]
  goldProducts: MatchProduct[]
}) => read<MatchReply>('/appointment_platform/shop_cart/multi_match_stores', params)
