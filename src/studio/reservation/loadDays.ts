import { reactive } from 'vue'
import { sensors } from '@/core/analytics'
import { ignoreApiError } from '@/core/apiError'
import { topPage } from '@/core/navigation/stack'
import type { StoreType } from '../brands/records'
import { hasActivity, iconOfDay, toDayActivity } from './activities'
import type { ReserveProduct } from './records'
import {
  type ActivityQuery,
  type DayRange,
  getActivityCalendar,
  getActivityReserveInfo,
  getReservationActivity,
  getReservationCalendar,
  getReservationCalendarInfo,
  getSkuSelectorDetailDiscount,
  type TimesQuery,
} from './timesApi'

export interface DaysQuery extends TimesQuery, DayRange {
  brand: StoreType
  /** Limited-time orders have neither weekday prices nor weekly activities. */
  isLimitBuy: boolean
  /** Shows the weekday discount for these products on the days. */
  discountProducts?: ReserveProduct[] | Promise<ReserveProduct[]>
  /** Restricts activities to this store. */
  activityStoreId?: number
  weeklyStoreId?: number
}

/** Resolves with the days once their states are loaded. Notes and icons are added when they arrive. */
export async function loadDays({
  brand,
  isLimitBuy,
  discountProducts,
  activityStoreId,
  weeklyStoreId,
  ...query
}: DaysQuery) {
  const { cityId, dateStart, dateEnd, productGroup: productGroups } = query
  const activities = { cityId, dateStart, dateEnd, productGroups, orderNo: query.orderNo ?? query.orderNum }
  const states = getReservationCalendar(query)
  const saving =
    discountProducts && !isLimitBuy
      ? workdaySaving(discountProducts, cityId, brand).catch(ignoreApiError)
      : undefined
  const icons = Promise.all([
    getActivityCalendar({ ...activities, storeId: activityStoreId }).catch(ignoreApiError),
    isLimitBuy
      ? []
      : getReservationCalendarInfo({ ...activities, storeId: weeklyStoreId }).catch(ignoreApiError),
  ])

  const days = reactive(await states)
  void saving?.then(price => {
    for (const day of days) if (price && !day.isRestDay) day.note ||= `优惠${price}`
  })
  void icons.then(([activityDays, weekly]) => {
    for (const day of days) {
      day.icon = iconOfDay(day.date, activityDays, weekly)
      day.hasActivity = hasActivity(day.date, activityDays, weekly)
    }
  })
  return days
}

async function workdaySaving(
  products: NonNullable<DaysQuery['discountProducts']>,
  cityId: string,
  brand: StoreType,
) {
  const productGroups = (await products).map(product => ({
    ...product,
    services: product.services.filter(({ type }) => type !== 'jxjy'),
  }))
  return getSkuSelectorDetailDiscount({ productGroups, cityId, brand })
}

/** Never rejects; after a failure there is no activity. */
export async function loadDayActivity(query: ActivityQuery & { date: string }, isLimitBuy: boolean) {
  if (!query.cityId) sensors.track('reserve_time_stores_params', { path: topPage()?.row.page, ...query })
  const day = { ...query, dateStart: query.date, dateEnd: query.date }
  const [activity, weekly] = await Promise.all([
    getActivityReserveInfo(query).catch(ignoreApiError),
    isLimitBuy ? undefined : getReservationActivity(day).catch(ignoreApiError),
  ])
  return toDayActivity(activity, weekly)
}
