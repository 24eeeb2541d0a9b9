import { range, uniqBy } from 'es-toolkit'
import { onScopeDispose, shallowReactive, watch, type WatchSource } from 'vue'
import { ignoreApiError } from './apiError'
import { joinPage, retryAfterSilence } from './pageLoads'

/** A reply says how many rows there are in all, or whether it is the last one. */
export type Page<Item> = { list: Item[] } & ({ total: number } | { isLast: boolean })

export interface PagedList<Item> {
  readonly items: Item[]
  /** Where the replies give none, the number of rows that are there. */
  readonly total: number
  /** 'more' while there is something left to load. */
  readonly status: 'loading' | 'more' | 'end' | 'failed'
  readonly isEmpty: boolean
  /** The next page, unless it is on its way or there is none; after a failure, what has failed. */
  more: () => Promise<void>
  /** From the beginning; the old rows stay until the new ones are there. */
  reload: () => Promise<void>
  /** Loads again the pages that it holds: the customer keeps their place. */
  refresh: () => Promise<void>
  /** Empties it for a new query. */
  clear: () => void
  /** Takes out a row that the back end no longer lists. */
  remove: (item: Item) => void
  /** Puts a row in the place of the one with its key. */
  replace: (item: Item) => void
}

interface Options<Item> {
  pageSize?: number
  /** The field that tells two rows apart. */
  key: keyof Item
  /** The query, such as a tab. A change empties the list and loads it anew. */
  watch?: WatchSource | WatchSource[]
  /** False when the page itself asks for the first load. */
  immediate?: boolean
}

/**
 * A list that grows as the customer reads on. One load runs at a time; the page number rises only on success;
 * a reload outdates the load that is running; no row shows twice.
 */
export function usePagedList<Item>(
  load: (params: { page: number; pageSize: number }) => Promise<Page<Item>>,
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
    refresh: () => fetchPages(1, Math.ceil(covered / pageSize) || 1),
    clear,
    remove,
    replace,
  })
  /** How many of the back end's rows the loaded pages cover. */
  let covered = 0
  let run = 0
  let again = reload

  async function fetchPages(first: number, last = first) {
    const own = ++run
    again = () => fetchPages(first, last)
    list.status = 'loading'
    try {
      const replies = await Promise.all(range(first, last + 1).map(page => load({ page, pageSize })))
      if (own !== run) return
      const rows = [...(first === 1 ? [] : list.items), ...replies.flatMap(reply => reply.list)]
      const reply = replies.at(-1)!
      covered = last * pageSize
      list.items = uniqBy(rows, item => item[key])
      list.total = 'total' in reply ? reply.total : list.items.length
      const goesOn = 'total' in reply ? covered < reply.total : !reply.isLast
      list.status = goesOn && reply.list.length ? 'more' : 'end'
    } catch (failure) {
      ignoreApiError(failure)
      if (own !== run) return
      list.status = 'failed'
      retryAfterSilence(failure, retryIfFailed, page)
    }
  }

  async function more() {
    if (list.status === 'failed') await again()
    else if (list.status === 'more') await fetchPages(Math.floor(covered / pageSize) + 1)
  }

  function reload(): Promise<void> {
    covered = 0
    return fetchPages(1)
  }

  function clear() {
    run++
    covered = 0
    Object.assign(list, { items: [], total: 0, status: 'more' })
  }

  function remove(item: Item) {
    const others = list.items.filter(other => other[key] !== item[key])
    if (others.length === list.items.length) return
    // the rows behind it move up: the first of the next page is now on the last one loaded
    covered = Math.max(0, covered - 1)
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
  const page = joinPage(retryIfFailed)
  onScopeDispose(() => run++, true)
  if (immediate) void reload()
  return list
}
