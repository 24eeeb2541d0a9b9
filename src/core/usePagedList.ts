import { range, uniqBy } from 'es-toolkit'
import { onScopeDispose, shallowReactive, watch, type WatchSource } from 'vue'
import { ignoreApiError } from './apiError'
import { registerLoad, retryWhenReconnected } from './pageLoads'
import type { Paging } from './replies'

/**
 * Replies contain the total number of rows, or whether this is the last page. With a total, an empty page is the last
 * one, so a `load` that leaves out rows tells `isLast`.
 */
export type Page<Item> = { list: Item[] } & ({ total: number } | { isLast: boolean })

export interface PagedList<Item> {
  readonly items: Item[]
  /** The number of loaded rows, if replies contain no total. */
  readonly total: number
  /** 'more': there are further pages. */
  readonly status: 'loading' | 'more' | 'end' | 'failed'
  readonly isEmpty: boolean
  /** Loads the next page, or repeats a failed load. */
  more: () => Promise<void>
  /** Loads the first page again, and keeps the current rows until then. */
  reload: () => Promise<void>
  /**
   * Loads the current pages again, so that the scroll position stays valid. `rows` limits this to the first
   * ones; later rows are then dropped, and loaded when they are needed.
   */
  refresh: (rows?: number) => Promise<void>
  /** Empties the list for a new query. */
  clear: () => void
  /** Removes a row that was deleted at the back end. */
  remove: (item: Item) => void
  /** Replaces the row with the same key. */
  replace: (item: Item) => void
  /** Sorts the loaded rows, until they are loaded again. */
  arrange: (sort: (items: Item[]) => Item[]) => void
}

interface Options<Item> {
  pageSize?: number
  /** The field that identifies a row. */
  key: keyof Item
  /** Clears and reloads the list when this changes, such as a tab. */
  watch?: WatchSource | WatchSource[]
  /** False to wait for the first `reload`. */
  immediate?: boolean
}

/**
 * A list that loads page by page. Only one load counts at a time, a failed page can be repeated, and rows are
 * never duplicated.
 */
export function usePagedList<Item>(
  load: (paging: Paging) => Promise<Page<Item>>,
  { pageSize = 20, key, watch: query, immediate = true }: Options<Item>,
): PagedList<Item> {
  const list = shallowReactive({
    items: [] as Item[],
    total: 0,
    status: 'more' as PagedList<Item>['status'],
    get isEmpty(): boolean {
      return this.status === 'end' && !this.items.length
    },
    more,
    reload,
    refresh: (rows = loadedRows) => fetchPages(1, Math.ceil(rows / pageSize) || 1),
    clear,
    remove,
    replace,
    arrange(sort: (items: Item[]) => Item[]) {
      list.items = sort(list.items)
    },
  })
  /** The number of rows in the loaded pages, including duplicates. */
  let loadedRows = 0
  let lastLoad = 0
  let repeatLoad = reload

  async function fetchPages(first: number, last = first) {
    const id = ++lastLoad
    repeatLoad = () => fetchPages(first, last)
    list.status = 'loading'
    try {
      const replies = await Promise.all(range(first, last + 1).map(page => load({ page, pageSize })))
      if (id !== lastLoad) return
      const rows = [...(first === 1 ? [] : list.items), ...replies.flatMap(reply => reply.list)]
      const reply = replies.at(-1)!
      loadedRows = last * pageSize
      list.items = uniqBy(rows, item => item[key])
      list.total = 'total' in reply ? reply.total : list.items.length
      const hasMore = 'total' in reply ? reply.list.length > 0 && loadedRows < reply.total : !reply.isLast
      list.status = hasMore ? 'more' : 'end'
    } catch (failure) {
      ignoreApiError(failure)
      if (id !== lastLoad) return
      list.status = 'failed'
      retryWhenReconnected(failure, retryIfFailed, page)
    }
  }

  async function more() {
    if (list.status === 'failed') await repeatLoad()
    else if (list.status === 'more') await fetchPages(Math.floor(loadedRows / pageSize) + 1)
  }

  function reload(): Promise<void> {
    loadedRows = 0
    return fetchPages(1)
  }

  function clear() {
    lastLoad++
    loadedRows = 0
    Object.assign(list, { items: [], total: 0, status: 'more' })
  }

  function remove(item: Item) {
    const others = list.items.filter(other => other[key] !== item[key])
    if (others.length === list.items.length) return
    // all later rows move up by one, so the next page would miss a row
    loadedRows = Math.max(0, loadedRows - 1)
    Object.assign(list, { items: others, total: list.total - 1 })
  }

  function replace(item: Item) {
    list.items = list.items.map(other => (other[key] === item[key] ? item : other))
  }

  if (query)
    watch([query].flat(), () => {
      clear()
      void reload()
    })
  const retryIfFailed = () => list.status === 'failed' && more()
  const page = registerLoad(retryIfFailed)
  onScopeDispose(() => lastLoad++, true)
  if (immediate) void reload()
  return list
}
