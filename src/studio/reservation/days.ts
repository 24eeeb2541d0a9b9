import dayjs from 'dayjs'
import { range } from 'es-toolkit'
import type { Amount } from '@/core/replies'
import type { StoreType } from '../brands/records'
import type { CandidateStore } from './records'

// Days ("2026-12-28") and times ("14:00") are text, so that no time zone can shift them.

export const STRIP_DAYS = 14
export const CALENDAR_DAYS = 90
export const WEEKDAYS = ['周日', '周一', '周二', '周三', '周四', '周五', '周六']

export const addDays = (day: string, days: number) => dayjs(day).add(days, 'day').format('YYYY-MM-DD')
export const addMonths = (day: string, months: number) => dayjs(day).add(months, 'month').format('YYYY-MM-DD')
export const daysFrom = (first: string, count: number) => range(count).map(index => addDays(first, index))
/** 0 is Sunday. */
export const weekday = (day: string) => dayjs(day).day()
export const weekdayOf = (day: string) => WEEKDAYS[weekday(day)]
export const isWeekend = (day: string) => weekday(day) % 6 === 0

/** All days of the months from `first` to `last`. */
export function monthsOf(first: string, last: string) {
  const start = dayjs(first).startOf('month')
  return range(dayjs(last).diff(start, 'month') + 1).map(index => {
    const month = start.add(index, 'month')
    return daysFrom(month.format('YYYY-MM-DD'), month.daysInMonth())
  })
}

export const earlier = (a: string, b: string) => (a < b ? a : b)
export const later = (a: string, b: string) => (a < b ? b : a)

/** "2026年12月28日", for a day or a time. */
export const dayText = (time: string) => time.replace(/^(\d+)-(\d+)-(\d+).*/, '$1年$2月$3日')

/** Splits "2026-12-28 14:00:00" into day and time. Missing parts are empty. */
export function dayAndTime(moment = '') {
  const [, date = '', time = ''] = moment.match(/^(\d{4}-\d\d-\d\d)(?: (\d\d:\d\d))?/) ?? []
  return addDays(date, 0) === date ? { date, time } : { date: '', time: '' }
}

export interface ReserveDay {
  date: string
  state?: string
  stateValue?: string
  /** Despite its name, true on weekends and holidays. */
  isWeekDay?: boolean
}

/** A day in the strip or the calendar. */
export interface Day {
  date: string
  /** "unavailable" when full. Any state means that `note` is not an offer. */
  state: string
  note: string
  isRestDay: boolean
  icon?: string
  hasActivity?: boolean
}

export const toDay = ({ date, state = '', stateValue = '', isWeekDay = false }: ReserveDay): Day => ({
  date,
  state,
  note: stateValue,
  isRestDay: isWeekDay,
})

export const isUnavailable = ({ state }: Day) => state === 'unavailable'
export const firstFreeDay = (days: Day[]) => days.find(day => !isUnavailable(day))?.date

/** The strip begins with the selected day, or earlier to stay within the calendar. */
export const stripStart = (day: string, today: string) =>
  earlier(later(day, today), addDays(today, CALENDAR_DAYS - STRIP_DAYS))

/** Begins today if the strip then still includes the order's day. */
export const stripStartForOrder = (day: string, today: string) =>
  day < addDays(today, STRIP_DAYS) ? today : day

export interface WorkdayPriceReply {
  useScene: string
  discountDetails?: { from: string; price: Amount }[]
}

/** The weekday discount as the back end writes it. */
export const workdayPriceOf = (entries: WorkdayPriceReply[] = []) =>
  entries
    .find(({ useScene }) => useScene === 'workday')
    ?.discountDetails?.find(({ from, price }) => from === 'workday' && Number(price) > 0)?.price

export interface DayStoreReply {
  storeId: number
  storeName?: string
  storeType: StoreType
  storeCityId: number
  priceAreaId: number
  storeAddress?: string
  /** In kilometres; 0 when unknown. */
  storeDistance?: number
  storePhone?: string
  storeTags?: string[]
  storeLocation?: string
  /** The products of the booking that the store can shoot. */
  productGroup?: { productId: number; subPackageId?: number }[]
  occupyTips?: string
  isStoreClose?: boolean
  multiReservationTimes?: { time: string }[]
  multiReservationTimeScopes?: {
    timeScope: string | number
    timeScopeValue?: string
    multiReservationTimes?: { time: string }[]
    occupyTips?: string
  }[]
}

/** A store with its free times on one day. */
export type DayStore = ReturnType<typeof toDayStore>

const timesOf = (slots: { time: string }[] = []) => slots.map(({ time }) => time)

export const toDayStore = (reply: DayStoreReply) => ({
  storeId: Number(reply.storeId),
  name: reply.storeName ?? '',
  type: reply.storeType,
  cityId: reply.storeCityId,
  priceAreaId: reply.priceAreaId,
  address: reply.storeAddress ?? '',
  distance: Number(reply.storeDistance ?? 0),
  phone: reply.storePhone ?? '',
  tags: reply.storeTags ?? [],
  location: reply.storeLocation ?? '',
  productGroup: reply.productGroup ?? [],
  occupyTips: reply.occupyTips ?? '',
  times: timesOf(reply.multiReservationTimes),
  /** The same times, grouped by parts of the day. */
  scopes: (reply.multiReservationTimeScopes ?? []).map(scope => ({
    scope: String(scope.timeScope),
    title: scope.timeScopeValue ?? '',
    times: timesOf(scope.multiReservationTimes),
    occupyTips: scope.occupyTips ?? '',
  })),
})

export const toCandidate = ({
  storeId,
  name,
  type,
  priceAreaId,
  distance,
}: CandidateStore): CandidateStore => ({
  storeId,
  name,
  type,
  priceAreaId,
  distance,
})
