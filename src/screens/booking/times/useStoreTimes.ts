import { computed, type Ref, ref, watch } from 'vue'
import { ignoreApiError } from '@/core/apiError'
import { onLateReturn } from '@/core/navigation/refresh'
import { useLoad } from '@/core/useLoad'
import { usePagedList } from '@/core/usePagedList'
import { useCity } from '@/studio/city/store'
import { type Filters, toFilterQuery } from '@/studio/reservation/filters'
import { RESERVATION_CHANNEL } from '@/studio/reservation/records'
import { getMultiListOneDay, getUserLabels } from '@/studio/reservation/timesApi'
import { trackOccupancy } from '../tracking'
import type { BookingTask } from './bookingTask'
import { useDays } from './useDays'

/** A page with fewer stores is the last one, even when more were requested. */
const FULL_PAGE = 10

/** The stores of the selected day, with search and filters. */
export function useStoreTimes(
  task: BookingTask,
  isMulti: boolean,
  dateStart: Ref<string>,
  date: Ref<string>,
) {
  const { booking, order } = task
  const { cityId, storeType, products } = booking
  const city = useCity()
  const channel = isMulti ? undefined : RESERVATION_CHANNEL.NORMAL

  const filters = ref<Filters>({})
  const searchKey = ref('')

  // Nearly always the first free day, so its stores are loaded while the free days are still unknown, and before
  // all else: this is what the customer waits for.
  const day = computed(() => date.value || dateStart.value)
  let location = ''
  const stores = usePagedList(
    async page => {
      // The phone can have been located since the page was opened. The next pages of a list keep its order.
      if (page.page === 1) location = city.location
      const list = await getMultiListOneDay({
        ...page,
        ...toFilterQuery(filters.value),
        cityId,
        storeType,
        location,
        channel,
        orderNum: order?.num,
        date: day.value,
        searchKey: searchKey.value || undefined,
        productGroup: products,
      })
      return { list, isLast: list.length < FULL_PAGE }
    },
    {
      key: 'storeId',
      pageSize: isMulti ? 100 : FULL_PAGE,
      watch: [day, searchKey, () => JSON.stringify(filters.value)],
    },
  )

  const calendar = { storeType, orderNo: order?.num, discountProducts: order ? undefined : products }
  const days = useDays(task, { dateStart, date, calendar, strip: { ...calendar, location: city.location } })

  const labels = useLoad(() =>
    getUserLabels({ cityId, channel, orderNo: order?.num, productGroups: products }).catch(ignoreApiError),
  )

  onLateReturn(stores.refresh)

  watch(
    () => (date.value ? stores.items : []),
    (now, before) => {
      for (const { storeId, times } of now.slice(before.length))
        trackOccupancy(booking, {
          is_available: !days.day.value?.state,
          reserve_date: date.value,
          store_id: storeId,
          available_point_cnt: times.length,
        })
    },
  )

  return { ...days, filters, searchKey, labels, stores, channel }
}
