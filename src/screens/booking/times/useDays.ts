import { until } from '@vueuse/core'
import { computed, type Ref, watch } from 'vue'
import { onLateReturn } from '@/core/navigation/refresh'
import { today } from '@/core/time'
import { useLoad } from '@/core/useLoad'
import { addDays, CALENDAR_DAYS, daysFrom, firstFreeDay, STRIP_DAYS, toDay } from '@/studio/reservation/days'
import { type DaysQuery, loadDayActivity, loadDays } from '@/studio/reservation/loadDays'
import type { BookingTask } from './bookingTask'

interface Options {
  dateStart: Ref<string>
  /** Empty until the first free day is known. */
  date: Ref<string>
  /** Additional parameters for loading the strip and the calendar. */
  strip: Partial<DaysQuery>
  calendar: Partial<DaysQuery>
  storeId?: number
}

/** The days of a time page, and the marketing activity of the selected one. */
export function useDays(
  { booking, order, isLimitBuy }: BookingTask,
  { dateStart, date, storeId, ...queries }: Options,
) {
  const { cityId, products } = booking
  const load = (first: string, count: number, query: Partial<DaysQuery>) =>
    loadDays({
      cityId,
      isLimitBuy,
      productGroup: products,
      brand: booking.storeType,
      storeIds: storeId ? [storeId] : [],
      dateStart: first,
      dateEnd: addDays(first, count - 1),
      ...query,
    })

  const strip = useLoad(() => load(dateStart.value, STRIP_DAYS, queries.strip), { watch: dateStart })
  watch(
    () => strip.data,
    days => days && (date.value ||= firstFreeDay(days) ?? dateStart.value),
  )

  // the first day is nearly always free, so its activity is asked for before the free days are known
  const activityDay = computed(() => date.value || dateStart.value)
  const activity = useLoad(
    () =>
      loadDayActivity(
        { cityId, storeId, orderNo: order?.num, date: activityDay.value, productGroups: products },
        isLimitBuy,
      ),
    { watch: activityDay },
  )

  onLateReturn(strip.reload)

  /** Shown while the states of the days load, so that the customer can already choose one. */
  const unknownDays = computed(() => daysFrom(dateStart.value, STRIP_DAYS).map(date => toDay({ date })))
  const day = computed(() => strip.data?.find(day => day.date === date.value))

  return {
    strip,
    days: computed(() => strip.data ?? (strip.status === 'loading' ? unknownDays.value : [])),
    day,
    activity: computed(() => activity.data),
    /** Which days have an activity is known before the rest of it. */
    expectsActivity: computed(() => activity.status === 'loading' && !!day.value?.hasActivity),
    async chosenDay() {
      await until(() => activity.data && strip.status !== 'loading').toBeTruthy()
      return { day: day.value, activity: activity.data }
    },
    loadCalendar: () => load(today(), CALENDAR_DAYS, queries.calendar),
  }
}
