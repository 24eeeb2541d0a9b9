import { isEqual, uniq } from 'es-toolkit'
import { computed, reactive, ref, watch } from 'vue'
import { sensors } from '@/core/analytics'
import { ApiError, ignoreApiError, Outdated } from '@/core/apiError'
import { usePagedList } from '@/core/usePagedList'
import { arrangeOrders } from '@/studio/order/list'
import type { Order } from '@/studio/order/records'
import { useOrders } from '@/studio/order/store'
import type { Outcome } from '@/studio/order/useOrderActions'
import { TABS } from '@/studio/order/vocabulary'

const PAGE_SIZE = 10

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
      pageSize: PAGE_SIZE,
      key: 'num',
      immediate: false,
    }),
  )
  const waiting = lists[TABS.findIndex(({ status }) => status === 'wait')]
  const current = ref(0)
  const list = computed(() => lists[current.value])

  /** The numbers of the orders whose cards are on the screen. */
  const onScreen = reactive(new Set<string>())
  /** Those that were not loaded again since the customer is back. This happens when they come into view. */
  const outdated = reactive(new Set<string>())
  const rowsOnScreen = computed(() =>
    list.value.items.flatMap(({ num }, row) => (onScreen.has(num) ? [{ num, row }] : [])),
  )

  /** Loads the list down to the screen, and keeps it visible and usable. */
  function reload() {
    outdated.clear()
    return list.value.refresh((rowsOnScreen.value.at(-1)?.row ?? 0) + 1)
  }

  /** Loads one page again. Its cards show the new state, since they read it from the Pinia store. */
  async function renew(page: number) {
    const { items, total } = list.value
    const tab = current.value
    const known = items.slice((page - 1) * PAGE_SIZE, page * PAGE_SIZE).map(({ num }) => num)
    for (const num of known) outdated.delete(num)
    const { status } = TABS[tab]
    const reply = await orders.getOrderListByTab({ status, page, pageSize: PAGE_SIZE }).catch(ignoreApiError)
    const isSame =
      reply?.total === total &&
      isEqual(
        reply.list.map(({ num }) => num),
        known,
      )
    // after a new or a deleted order, all later ones are on other pages
    if (!isSame && tab === current.value) await reload()
  }
  watch(
    () =>
      uniq(
        rowsOnScreen.value
          .filter(({ num }) => outdated.has(num))
          .map(({ row }) => Math.floor(row / PAGE_SIZE) + 1),
      ),
    pages => pages.forEach(page => void renew(page)),
  )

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
    /** A card comes into view or leaves it. */
    see({ num }: Order, isOnScreen: boolean) {
      if (isOnScreen) onScreen.add(num)
      else onScreen.delete(num)
    },
    restart() {
      const { items, status } = list.value
      if (!items.length || status === 'failed') void reload()
      else for (const { num } of items) outdated.add(num)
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
