import { computed, ref } from 'vue'
import { sensors } from '@/core/analytics'
import { ApiError, Outdated } from '@/core/apiError'
import { usePagedList } from '@/core/usePagedList'
import { arrangeOrders } from '@/studio/order/list'
import type { Order } from '@/studio/order/records'
import { useOrders } from '@/studio/order/store'
import type { Outcome } from '@/studio/order/useOrderActions'
import { TABS } from '@/studio/order/vocabulary'

function trackFailure(failure: unknown): never {
  if (failure instanceof ApiError && !(failure instanceof Outdated)) {
    const { code, message } = failure
    sensors.track('order_list_api_error', { type: 'page', error: JSON.stringify({ code, message }) })
  }
  throw failure
}

/** The five lists of the tab. Outdated lists are cleared and reloaded when they are next opened. */
export function useOrderLists() {
  const orders = useOrders()

  const lists = TABS.map(({ status }) =>
    usePagedList(paging => orders.getOrderListByTab({ status, ...paging }).catch(trackFailure), {
      pageSize: 10,
      key: 'num',
      immediate: false,
    }),
  )
  const waiting = lists[TABS.findIndex(({ status }) => status === 'wait')]
  const current = ref(0)
  const list = computed(() => lists[current.value])

  /** Keeps the list visible and usable. */
  const reload = () => list.value.refresh()

  /** The waiting orders are reloaded at once, since their tab shows their number. */
  function resetOthers() {
    for (const other of lists) {
      if (other === list.value) continue
      if (other === waiting) void other.reload()
      else other.clear()
    }
  }

  return {
    current,
    list,
    waiting,
    shown: computed(() => arrangeOrders(list.value.items.map(order => orders.orderMap[order.num] ?? order))),
    reload,
    restart() {
      void reload()
      resetOthers()
    },
    open(tab: number) {
      current.value = tab
      const { items, status } = list.value
      if (!items.length && (status === 'more' || status === 'failed')) void reload()
    },
    /** Updates the lists after an action. */
    settle(order: Order, outcome: Outcome) {
      if (outcome === 'removed') for (const each of lists) each.remove(order)
      if (!outcome) return
      // a pending reply can be older than the change
      if (list.value.status === 'loading') void reload()
      resetOthers()
    },
    clear: () => lists.forEach(each => each.clear()),
  }
}
