import { sortBy } from 'es-toolkit'
import { metresBetween, parsePlace } from '@/core/distance'
import { beijingMoment, now } from '@/core/time'
import type { StoreType } from '../brands/records'

export interface Store {
  id: number
  cityCode: number
  name: string
  type: StoreType
  blue: boolean
  gold: boolean
  businessTimeStart: string
  businessTimeEnd: string
  storeOpenTime?: string
  isOpen: boolean
  phone: string
  photo: string
  address: string
  mapUrl: string
  /** "lng,lat" */
  location: string
  priceAreaId: number
  /** The back end's weight: the highest first. Only `inListOrder` has the lowest first. */
  sort: number
  isActivityStore: boolean
  showGlobalPhone: boolean
  isVirtualStore: boolean
  storeTag: string
  /** Distance to the customer in km; undefined when unknown. */
  distance?: number
  distanceText?: string
}

export interface StoreReply {
  storeId: number
  storeCityId: number
  priceAreaId: number
  storeName: string
  storeType: StoreType
  storePhone?: string
  storePhoto?: string
  storeAddress?: string
  storeMapUrl?: string
  storeLocation?: string
  sort?: number
  startAppointmentTime: string
  stopAppointmentTime: string
  startBusiness?: string
  isActivityStore?: boolean
  noGlobalPhone?: boolean
  isVirtualStore?: boolean
  action?: { content: string }
}

export const handleStoreInfo = (reply: StoreReply): Store => ({
  id: reply.storeId,
  cityCode: reply.storeCityId,
  name: reply.storeName,
  type: reply.storeType,
  blue: reply.storeType === 'blue',
  gold: reply.storeType === 'gold',
  businessTimeStart: reply.startAppointmentTime,
  businessTimeEnd: reply.stopAppointmentTime,
  storeOpenTime: reply.startBusiness,
  isOpen: !!reply.startBusiness && beijingMoment(reply.startBusiness) < now(),
  phone: reply.storePhone ?? '',
  photo: reply.storePhoto ?? '',
  address: reply.storeAddress ?? '',
  mapUrl: reply.storeMapUrl ?? '',
  location: reply.storeLocation ?? '',
  priceAreaId: reply.priceAreaId,
  sort: reply.sort ?? 0,
  isActivityStore: !!reply.isActivityStore,
  showGlobalPhone: !reply.noGlobalPhone,
  isVirtualStore: !!reply.isVirtualStore,
  storeTag: reply.action?.content ?? '',
})

/** For `sort`: nearest first, and stores without a distance last. */
const byDistance = (a: Store, b: Store) => (a.distance ?? Infinity) - (b.distance ?? Infinity) || 0

/**
 * Nearest first; stores without a location last. Without the customer's position, the order does not change.
 */
export function sortStoreByDistance(lat: string, lng: string, stores: Store[]): Store[] {
  const customer = parsePlace(`${lng},${lat}`)
  if (!customer) return stores
  return stores
    .map(store => {
      const place = parsePlace(store.location)
      if (!place) return store
      const distance = Number((metresBetween(customer, place) / 1000).toFixed(2))
      return { ...store, distance, distanceText: `${distance > 50 ? '>50' : distance}KM` }
    })
    .sort(byDistance)
}

/** Nearest first; stores without a location last. Without any distance, the lowest `sort` first. */
export function inListOrder(stores: Store[]): Store[] {
  const order = stores.some(store => store.distance !== undefined)
    ? (store: Store) => store.distance ?? Infinity
    : (store: Store) => store.sort
  return sortBy(
    stores.filter(store => !store.isVirtualStore),
    [order],
  )
}

export interface StoreTypeTab {
  /** Empty for all lines. */
  storeType: StoreType | ''
  storeName: string
  name: string
}

/** The content of the store picker. */
export interface CheckStoreConfig {
  selectedStore?: ListedStore
  storeType: StoreType
  storeList: PickableStore[]
  isModify: boolean
  isLookPhoto: boolean
  /** Number of free slots by store id, for the chosen date and time. */
  timeNodeInfo: Record<number, number>
  time: string
  date: string
}

/** A store in a list of free times, which has fewer fields than the full record. */
export type ListedStore = Pick<Store, 'id' | 'name' | 'type' | 'phone' | 'address'> &
  Partial<Store> & { isStoreClose?: boolean }

export interface PickableStore extends ListedStore {
  /** The back end's recommendation; higher is better. */
  weight: number
  showTimeNodeInfo: boolean
  timeNodeRemain?: number
  nearest: boolean
  crowded: boolean
  /** The customer had a shoot there before. */
  patronized: boolean
  noProduct: boolean
}

export interface Recommendation {
  storeId: number
  weight?: number
  tags?: string[]
}

interface PickerRequest {
  /** All stores of the booking; `tempStores` are those to choose from. */
  allStores: Store[]
  tempStores: ListedStore[]
  recommendList?: Recommendation[]
  patronizedIds?: number[]
  timeNodeInfo?: Record<number, number>
  showTimeNodeInfo?: boolean
}

/** The stores of the picker, most recommended first. */
export function toPickableStores({
  allStores,
  tempStores,
  recommendList,
  patronizedIds = [],
  timeNodeInfo = {},
  showTimeNodeInfo = false,
}: PickerRequest): PickableStore[] {
  const [nearest] = [...allStores].sort(byDistance)
  const recommendations = new Map(recommendList?.map(entry => [entry.storeId, entry]))
  return tempStores
    .map(store => {
      const recommended = recommendations.get(store.id)
      return {
        ...allStores.find(({ id }) => id === store.id),
        ...store,
        weight: recommended?.weight ?? 0,
        showTimeNodeInfo,
        timeNodeRemain: showTimeNodeInfo ? timeNodeInfo[store.id] : undefined,
        nearest: store.id === nearest?.id,
        crowded: !!recommended?.tags?.includes('crowded'),
        patronized: patronizedIds.includes(store.id),
        noProduct: recommendations.size > 0 && !recommended,
      }
    })
    .sort((a, b) => b.weight - a.weight)
}
