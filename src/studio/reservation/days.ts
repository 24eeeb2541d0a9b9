import dayjs from 'dayjs'
import { range } from 'es-toolkit'
import type { Amount } from '@/core/replies'
import type { StoreType } from '../brands/records'
import type { CandidateStore } from './records'

// Days are texts, "2026-12-28", and times are texts, "14:00": no time zone can move them.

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

/** The days of every month that the days from `first` to `last` touch. */
export function monthsOf(first: string, last: string) {
  const start = dayjs(first).startOf('month')
  return range(dayjs(last).diff(start, 'month') + 1).map(index => {
    const month = start.add(index, 'month')
    return daysFrom(month.format('YYYY-MM-DD'), month.daysInMonth())
  })
}

export const earlier = (a: string, b: string) => (a < b ? a : b)
export const later = (a: string, b: string) => (a < b ? b : a)

/** "2026年12月28日", also of a time on that day. */
export const dayText = (time: string) => time.replace(/^(\d+)-(\d+)-(\d+).*/, '$1年$2月$3日')

/** The day and the time of "2026-12-28 14:00:00", each empty where the text has none. */
export function dayAndTime(moment = '') {
  const [, date = '', time = ''] = moment.match(/^(\d{4}-\d\d-\d\d)(?: (\d\d:\d\d))?/) ?? []
  return addDays(date, 0) === date ? { date, time } : { date: '', time: '' }
}

export interface ReserveDay {
  date: string
  state?: string
  stateValue?: string
  /** True on weekends and holidays. */
  isWeekDay?: boolean
}

/** A day of the strip or of the calendar. */
export interface Day {
  date: string
  /** "unavailable" where nothing can be booked; with any state the note is no good news. */
  state: string
  note: string
  isRestDay: boolean
  icon?: string
}

export const toDay = ({ date, state = '', stateValue = '', isWeekDay = false }: ReserveDay): Day => ({
  date,
  state,
  note: stateValue,
  isRestDay: isWeekDay,
})

export const isUnavailable = ({ state }: Day) => state === 'unavailable'
export const firstFreeDay = (days: Day[]) => days.find(day => !isUnavailable(day))?.date

/** A strip begins with the day that was picked, unless it would then reach beyond the calendar. */
export const stripStart = (day: string, today: string) =>
  earlier(later(day, today), addDays(today, CALENDAR_DAYS - STRIP_DAYS))

/** The strip for an order that is moved begins today while that shows the order's day. */
export const stripStartForOrder = (day: string, today: string) =>
  day < addDays(today, STRIP_DAYS) ? today : day

export interface WorkdayPriceReply {
  useScene: string
  discountDetails?: { from: string; price: Amount }[]
}

/** What a workday saves, as the back end wrote it. */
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
  /** In kilometres; 0 where it is not known. */
  storeDistance?: number
  storePhone?: string
  storeTags?: string[]
  storeLocation?: string
  /** What it can shoot of the booking. */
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

/** A store with the times that it has free on one day. */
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
  /** The same times by the parts of the day. */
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
