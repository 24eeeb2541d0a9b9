import { isEqual, uniq } from 'es-toolkit'
import { computed, reactive, ref, watch } from 'vue'
import { sensors } from '@/core/analytics'
import { ApiError, Outdated } from '@/core/apiError'
import { loadAnew } from '@/core/loadAnew'
import type { Paging } from '@/core/replies'
import { untilShown } from '@/core/untilShown'
import type { Load } from '@/core/useLoad'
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

/**
 * The five lists of the tab. Outdated lists are cleared and reloaded when they are next opened. They
 * wait for `above`, which stands above them.
 */
export function useOrderLists(above: Load<unknown>) {
  const orders = useOrders()

  const lists = TABS.map(({ status }) => {
    async function fetchPage(paging: Paging) {
      const page = await orders.getOrderListByTab({ status, ...paging }).catch(trackFailure)
      await untilShown(above)
      return page
    }
    return usePagedList(fetchPage, { pageSize: PAGE_SIZE, key: 'num', immediate: false })
  })
  const waiting = lists[TABS.findIndex(({ status }) => status === 'wait')]
  const latest = (order: Order) => orders.orderMap[order.num] ?? order
  const current = ref(0)
  const list = computed(() => lists[current.value])

  /** The numbers of the orders whose cards are on the screen. */
  const onScreen = reactive(new Set<string>())
  /** Orders that were not loaded again since the customer has come back. */
  const outdated = reactive(new Set<string>())
  const rowsOnScreen = computed(() =>
    list.value.items.flatMap(({ num }, row) => (onScreen.has(num) ? [row] : [])),
  )
  const lastRow = () => rowsOnScreen.value.at(-1) ?? 0

  /** Loads the list down to the screen, and a page more, since the customer can scroll meanwhile. */
  function reload() {
    outdated.clear()
    return list.value.refresh(Math.min(lastRow() + 1 + PAGE_SIZE, list.value.items.length))
  }

  let renewals = 0
  /** Loads one page again. Its cards then show the new state, since they read it from the Pinia store. */
  function renew(page: number) {
    const shownList = list.value
    const { items, total } = shownList
    const known = items.slice((page - 1) * PAGE_SIZE, page * PAGE_SIZE).map(({ num }) => num)
    for (const num of known) outdated.delete(num)
    const { status } = TABS[current.value]
    return loadAnew(async () => {
      renewals++
      const reply = await orders
        .getOrderListByTab({ status, page, pageSize: PAGE_SIZE })
        .finally(() => renewals--)
      const numbers = reply.list.map(({ num }) => num)
      if (reply.total === total && isEqual(numbers, known)) return
      // an order was added or deleted, so the later ones are on other pages now
      if (shownList === list.value && shownList.items.length) await reload()
    })
  }

  watch(
    () => rowsOnScreen.value.filter(row => outdated.has(list.value.items[row].num)),
    rows => uniq(rows.map(row => Math.floor(row / PAGE_SIZE) + 1)).forEach(page => void renew(page)),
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
    /** In the back end's order: sorting them here would move the cards whenever another page arrives. */
    shown: computed(() => list.value.items.map(latest)),
    reload,
    /** A card comes into view or leaves it. */
    see({ num }: Order, isOnScreen: boolean) {
      if (isOnScreen) onScreen.add(num)
      else onScreen.delete(num)
    },
    async restart() {
      const { items, status } = list.value
      resetOthers()
      // far down, only what is on the screen is loaded at once, and the rest when it comes into view
      if (lastRow() < 2 * PAGE_SIZE || status === 'failed') await reload()
      else for (const { num } of items) outdated.add(num)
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
      if (outcome === 'changed') list.value.arrange(items => arrangeOrders(items.map(latest)))
      // a pending reply can be older than the change
      if (list.value.status === 'loading') void reload()
      else if (renewals) outdated.add(order.num)
      resetOthers()
    },
    clear: () => lists.forEach(each => each.clear()),
  }
}
