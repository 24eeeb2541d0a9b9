import { computed, onScopeDispose, ref, watch } from 'vue'
import { monitor } from '@/core/monitor'
import { appRouter } from '@/core/navigation/appRouter'
import { unlessLeft } from '@/core/navigation/presence'
import { withLoading } from '@/core/notices'
import type { Paging } from '@/core/replies'
import { useLoad } from '@/core/useLoad'
import { usePagedList } from '@/core/usePagedList'
import { toCandidate } from '@/studio/reservation/days'
import { RESERVATION_CHANNEL, type ReserveOrder } from '@/studio/reservation/records'
import { getLookPhotoMultiListApi, getMultiTimeNodeData } from '@/studio/reservation/stepApi'
import { useReservation } from '@/studio/reservation/store'
import { fetchCanShootStoreApi } from '@/studio/store/api'
import type { ListedStore, Store } from '@/studio/store/records'
import { useStores } from '@/studio/store/store'
import type { TimeNodes } from './useTimeNodes'

export const asCandidate = ({ id, priceAreaId = 0, ...store }: ListedStore) =>
  toCandidate({ ...store, storeId: id, priceAreaId })

/** The possible stores of a booking, with their free times on the selected day, for the store picker. */
export function useStoreChoice(booking: ReserveOrder, times: TimeNodes) {
  const stores = useStores()
  const { mode } = useReservation()
  const isViewing = mode.purpose === 'lookPhoto'
  const { cityId, storeType, orderNum } = booking
  const keyword = ref('')

  onScopeDispose(stores.clearCheckStoreConfig)

  const city = useLoad(async () => {
    const loaded = stores.storesByType(storeType).filter(({ cityCode }) => String(cityCode) === cityId)
    const all = loaded.length ? loaded : await fetchStores()
    if (!isViewing && !booking.storeList.length) booking.storeList = await filterByProducts(all)
    return all
  })

  function fetchStores() {
    return stores.getStoresByCityCode({ cityCode: cityId, storeType }).catch((failure: Error) => {
      monitor.onReservationError({ cityId, storeType, message: failure.message })
      throw failure
    })
  }

  /** The stores that can shoot all products of the booking. */
  async function filterByProducts(all: Store[]) {
    const productIds = booking.products.map(({ productId }) => productId)
    const ids = await fetchCanShootStoreApi({ storeIds: all.map(({ id }) => id), productIds })
    return all.filter(({ id }) => ids.includes(id)).map(asCandidate)
  }

  async function fetchFreeStores(paging: Paging, storeName: string, time?: string) {
    const { date } = times
    const query = {
      cityId: Number(cityId),
      orderNum,
      dateStart: `${date} ${time ?? '10:00'}`,
      dateEnd: `${date} ${time ?? '22:00'}`,
    }
    const isStaff = mode.from === 'staff'
    const { storeList, timeNodeInfo, isLastPage } = await (isViewing
      ? getLookPhotoMultiListApi(query)
      : getMultiTimeNodeData({
          ...query,
          ...paging,
          storeName,
          storeType: isStaff ? storeType : undefined,
          storeIds: storeName
            ? city.data!.map(({ id }) => id)
            : booking.storeList.map(({ storeId }) => storeId),
          productGroup: booking.products,
          channel: isStaff ? RESERVATION_CHANNEL.TIME_LIMITED : RESERVATION_CHANNEL.NORMAL,
        }))
    const list = storeList.map(store => ({
      ...store,
      free: times.isBarred(date) ? 0 : timeNodeInfo[store.id],
    }))
    return { list, isLast: isLastPage }
  }

  const list = usePagedList(paging => fetchFreeStores(paging, keyword.value), {
    key: 'id',
    pageSize: 5,
    immediate: false,
  })

  function fillStorePicker(listed: typeof list.items, time = '') {
    stores.setCheckStoreConfig({
      isModify: mode.modify,
      isLookPhoto: isViewing,
      storeType,
      date: times.date,
      time,
      allStores: city.data ?? [],
      tempStores: listed,
      recommendList: isViewing ? undefined : booking.storeList,
      selectedStoreId: stores.checkStoreConfig.selectedStore?.id ?? booking.storeId,
      showTimeNodeInfo: true,
      timeNodeInfo: Object.fromEntries(listed.map(({ id, free }) => [id, free])),
    })
  }
  watch([() => city.data, () => list.items], () => fillStorePicker(list.items))

  return {
    city,
    list,
    chosen: computed(() => stores.checkStoreConfig.selectedStore),
    /** Reloads the stores for the selected day. */
    search(name = '') {
      keyword.value = name.trim()
      list.clear()
      if (city.data) void list.reload()
    },
    /** Opens the stores that have this time free, or any time on the selected day. */
    async showOthers(time?: string) {
      const others = await unlessLeft(
        withLoading('加载中', () => fetchFreeStores({ page: 1, pageSize: 50 }, '', time)),
      )
      fillStorePicker(others.list, time)
      await appRouter.push('checkStore', { reserveId: booking.id })
    },
  }
}
