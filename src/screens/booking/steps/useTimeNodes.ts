import { computed, reactive, type Ref, ref, shallowRef, watch } from 'vue'
import { onLateReturn } from '@/core/navigation/refresh'
import { now, today } from '@/core/time'
import { useLoad } from '@/core/useLoad'
import { dayAndTime, isWeekend } from '@/studio/reservation/days'
import type { ReserveOrder } from '@/studio/reservation/records'
import type { Slot } from '@/studio/reservation/slots'
import {
  getLookPhotoListApi,
  getLookPhotoMonthListApi,
  getMonthTimeNodeData,
  getTimeNodeData,
} from '@/studio/reservation/stepApi'
import { bookingWindow, intoWindow, visibleWeek } from '@/studio/reservation/week'

interface Options {
  storeId: Readonly<Ref<number | undefined>>
  isViewing: boolean
}

export type TimeNodes = ReturnType<typeof useTimeNodes>

/** The selected week, day and time for a booking in a store. */
export function useTimeNodes(booking: ReserveOrder, { storeId, isViewing }: Options) {
  const window = bookingWindow(today(), isViewing ? booking.noticeTime : undefined)

  const date = ref(intoWindow(dayAndTime(booking.reserveTime).date, window))
  const week = shallowRef(visibleWeek(date.value, window))
  const tapped = shallowRef<Slot>()
  watch([date, week, storeId], () => (tapped.value = undefined))

  const queryFor = (dateStart: string, dateEnd: string) => ({
    dateStart,
    dateEnd,
    storeId: storeId.value!,
    orderNum: booking.orderNum,
  })
  const productGroup = booking.products

  const days = useLoad(
    async () => {
      if (!storeId.value) return
      const query = queryFor(week.value[0], week.value[6])
      return isViewing
        ? getLookPhotoListApi(query, now())
        : getTimeNodeData({ ...query, productGroup }, now())
    },
    { watch: [week, storeId] },
  )

  onLateReturn(days.reload)

  /** The tapped time, as long as it is free. */
  const slot = computed({
    get: () =>
      days.data?.[date.value]?.list.find(({ value, disabled }) => value === tapped.value?.value && !disabled),
    set: chosen => (tapped.value = chosen),
  })

  const month = useLoad(
    () => {
      const query = queryFor(window.first, window.last)
      return isViewing ? getLookPhotoMonthListApi(query) : getMonthTimeNodeData({ ...query, productGroup })
    },
    { immediate: false },
  )
  watch(storeId, () => (month.data = undefined))

  return reactive({
    window,
    date,
    week,
    slot,
    days,
    month,
    storeId,
    /** "2026-12-28 14:00:00", in the back end's format. */
    reserveTime: computed(() => (slot.value ? `${date.value} ${slot.value.text.slice(0, 5)}:00` : '')),
    /** Weekday bookings cannot use weekends. */
    isBarred: (day: string) => !isViewing && !!booking.onlyWorkDay && isWeekend(day),
    showWeekFrom(day: string) {
      date.value = intoWindow(day, window)
      week.value = visibleWeek(date.value, window)
    },
  })
}
