import type { DayReply, DayStateReply, StoreSlotsReply } from '../../src/studio/reservation/slots'
import { dayAndTime, isClosed, type Store } from '../data/schedule'

// Free times as the booking pages get them, for shoots and viewings.

/** Unix time in seconds, for a time in Beijing. */
const timestampOf = (date: string, time = '00:00') => Date.parse(`${date}T${time}:00+08:00`) / 1000

export const toDayReply = (
  store: Store,
  date: string,
  times: string[],
  free: string[],
  activityTimes: string[] = [],
): DayReply => ({
  date,
  isStoreClose: isClosed(store, date),
  isActivityDate: activityTimes.length > 0,
  reservationList: times.map(time => ({
    time,
    timestamp: timestampOf(date, time),
    reserve: free.includes(time),
    isActivityTime: activityTimes.includes(time),
  })),
})

export const toDayState = (store: Store, date: string, free: string[]): DayStateReply => ({
  timestamp: timestampOf(date),
  state: free.length > 0,
  isStoreClose: isClosed(store, date),
})

/** A store with the number of free times in a part of the day. */
export function toStoreSlots(
  store: Store,
  { dateStart, dateEnd }: { dateStart?: string; dateEnd?: string },
  freeOn: (date: string) => string[],
): StoreSlotsReply {
  const { storeId, storeName, storeType, storeCityId, storePhone, storeAddress } = store
  const [date, from] = dayAndTime(dateStart)
  const [, to] = dayAndTime(dateEnd)
  return {
    storeId,
    storeName,
    storeType,
    storeCityId,
    storePhone,
    storeAddress,
    isStoreClose: isClosed(store, date),
    reservationReserve: freeOn(date).filter(time => from <= time && time <= to).length,
  }
}
