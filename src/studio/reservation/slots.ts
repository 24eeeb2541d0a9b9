import { beijingDay } from '@/core/time'
import type { StoreType } from '../brands/records'

/** A store's free times on one day. */
interface ReservationTimeNode {
  /** No time is free. */
  full: boolean
  list: Slot[]
  isStoreClose: boolean
  isActivityDate: boolean
}

export interface Slot {
  /** In milliseconds. */
  value: number
  text: string
  disabled: boolean
  isActivityTime: boolean
}

export interface DayReply {
  date: string
  reservationList?: { timestamp: number; time: string; reserve: boolean; isActivityTime?: boolean }[]
  isStoreClose?: boolean
  isActivityDate?: boolean
}

/** Free times by date. */
export const handleTimeNode = (days: DayReply[], now: number): Record<string, ReservationTimeNode> =>
  Object.fromEntries(
    days.map(({ date, reservationList = [], isStoreClose = false, isActivityDate = false }) => {
      const list = reservationList.map(({ timestamp, time, reserve, isActivityTime = false }) => {
        const value = timestamp * 1000
        return { value, text: time, disabled: !reserve || value <= now, isActivityTime }
      })
      const full = list.every(({ disabled }) => disabled)
      return [date.slice(0, 10), { full, list, isStoreClose, isActivityDate }]
    }),
  )

export interface StoreSlotsReply {
  storeId: number
  storeName: string
  storeType: StoreType
  storeCityId: number
  storePhone: string
  storeAddress: string
  /** Number of free times. */
  reservationReserve: number
  isStoreClose?: boolean
  isActivityStore?: boolean
}

/** Stores with the number of free times on the requested day. */
export const handleMultiTimeNode = (stores: StoreSlotsReply[]) => ({
  storeList: stores.map(store => ({
    id: store.storeId,
    name: store.storeName,
    type: store.storeType,
    cityCode: store.storeCityId,
    phone: store.storePhone,
    address: store.storeAddress,
    isActivityStore: !!store.isActivityStore,
    isStoreClose: !!store.isStoreClose,
  })),
  timeNodeInfo: Object.fromEntries(
    stores.map(({ storeId, reservationReserve }) => [storeId, reservationReserve]),
  ),
})

/** Whether a day has free times. */
export interface DayStateReply {
  /** The day's beginning in Beijing, in seconds. */
  timestamp: number
  state: boolean
  isStoreClose?: boolean
}

export const toDayStates = (days: DayStateReply[] = []) =>
  Object.fromEntries(
    days.map(({ timestamp, state, isStoreClose = false }) => [
      beijingDay(timestamp * 1000),
      { full: !state, isStoreClose },
    ]),
  )
