import { listOf, orEmpty, type Paging } from '@/core/replies'
import { read } from '@/core/request'
import { SECOND, storage } from '@/core/storage'
import type { StoreType } from '../brands/records'
import type {
  ActivityDayReply,
  ActivityReserveInfo,
  ReserveTip,
  WeeklyActivityInfo,
  WeeklyDaysReply,
} from './activities'
import {
  type DayStoreReply,
  type ReserveDay,
  toDay,
  toDayStore,
  workdayPriceOf,
  type WorkdayPriceReply,
} from './days'
import type { LabelsReply, OptionsReply, toFilterQuery } from './filters'
import type { ReservationChannel, ReserveProduct } from './records'

// Calls of the pages that list stores by day, and of a store's own page.

const TIMES = '/appointment_platform/order/reservation'

export interface DayRange {
  dateStart: string
  dateEnd: string
}

/** Some calls read the number of the order to change from `orderNo`, others from `orderNum`. */
export interface TimesQuery {
  cityId: string
  productGroup: ReserveProduct[]
  orderNo?: string
  orderNum?: string
  storeType?: StoreType
  storeIds?: number[]
  location?: string
  channel?: ReservationChannel
}

export const getReservationCalendar = (params: TimesQuery & DayRange) =>
  read<ReserveDay[] | undefined>(`${TIMES}/multi_state`, params).then(days => listOf(days, toDay))

export const getMultiListOneDay = (
  params: TimesQuery & Paging & ReturnType<typeof toFilterQuery> & { date: string; searchKey?: string },
) =>
  read<DayStoreReply[] | undefined>(`${TIMES}/multi_list_one_day`, params).then(stores =>
    listOf(stores, toDayStore),
  )

export const getMultiListInOneStore = (params: TimesQuery & DayRange & { storeId: number; id: string }) =>
  read<DayStoreReply>(`${TIMES}/multi_list_one_store`, params).then(toDayStore)

export const checkAppointment = (params: { orderNo: string; reserveTime: string; storeId: number }) =>
  read<boolean | undefined>('/appointment_platform/order/order/check_change_appointment', params)

export const getPopConfig = (params: {
  categoryIds: number[]
  isActivitySlot: boolean
  reserveTime: string
  orderNo?: string
}) =>
  read<ReserveTip[] | undefined>('/bsc-support/reservationResource/getReservationResource', params).then(
    orEmpty,
  )

export const getSkuSelectorDetailDiscount = (params: {
  productGroups: ReserveProduct[]
  cityId: string
  brand: StoreType
}) =>
  read<WorkdayPriceReply[] | undefined>('/bsc-guide/reservation/skuPriceList', params).then(workdayPriceOf)

export interface ActivityQuery {
  cityId: string
  productGroups: ReserveProduct[]
  orderNo?: string
  storeId?: number
}

export const getActivityCalendar = (params: ActivityQuery & DayRange) =>
  read<ActivityDayReply[] | undefined>('/bsc-support/appointmentActivity/calendar', params)

export const getActivityReserveInfo = (params: ActivityQuery & { date: string }) =>
  read<ActivityReserveInfo | undefined>('/bsc-support/appointmentActivity/stores', params)

const withIdsOnly = (params: ActivityQuery) => ({
  ...params,
  productGroups: params.productGroups.map(({ productId }) => ({ productId })),
})

export const getReservationCalendarInfo = (params: ActivityQuery & DayRange) =>
  read<WeeklyDaysReply[] | undefined>('/bsc-support/reservationActivity/calendar', withIdsOnly(params))

export const getReservationActivity = (params: ActivityQuery & DayRange) =>
  read<WeeklyActivityInfo | undefined>('/bsc-support/reservationActivity/info', withIdsOnly(params))

export const getUserLabels = (params: ActivityQuery & { channel?: ReservationChannel }) =>
  read<LabelsReply | undefined>('/bsc-support/user/getUserLabels', params).then(reply =>
    Object.values(reply?.reservation ?? {}),
  )

/** For customers who open the filters repeatedly. */
const OPTIONS_CACHE_TIME = 3.6 * SECOND

export async function getUserLabelAttributes(
  label: string,
  params: { cityId: string; channel?: ReservationChannel },
) {
  const key = `SearchCity${label}${params.cityId}`
  const cached = storage.get<OptionsReply>(key)
  if (cached) return cached
  const reply = await read<OptionsReply | undefined>('/bsc-support/user/getUserLabelAttributes', {
    ...params,
    labels: [label],
  })
  storage.set(key, reply ?? {}, OPTIONS_CACHE_TIME)
  return reply ?? {}
}
