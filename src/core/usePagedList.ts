import { computed, ref, shallowRef } from 'vue'

export interface Page<Item> {
  list: Item[]
  total: number
}

interface Options<Item> {
  pageSize?: number
  /** The field that tells two rows apart. */
  key: keyof Item
  /** False when the page itself asks for the first load. */
  immediate?: boolean
}

/** 'more' while there is something left to load. */
export type ListStatus = 'loading' | 'more' | 'end' | 'failed'

/**
 * A list that grows as the customer reads on. One load runs at a time; the page number rises only on success;
 * a reload outdates the load that is running; no row shows twice.
 */
export function usePagedList<Item>(
  load: (params: { page: number; pageSize: number }) => Promise<Page<Item>>,
  { pageSize = 20, key, immediate = true }: Options<Item>,
) {
  const items = shallowRef<Item[]>([])
  const total = ref(0)
  const status = ref<ListStatus>('more')
  let page = 0
  let run = 0

  async function fetchPage(next: number) {
    const own = ++run
    status.value = 'loading'
    try {
      const reply = await load({ page: next, pageSize })
      if (own !== run) return
      const known = next === 1 ? [] : items.value
      const keys = new Set(known.map(item => item[key]))
      items.value = [...known, ...reply.list.filter(item => !keys.has(item[key]))]
      total.value = reply.total
      page = next
      status.value = reply.list.length && next * pageSize < reply.total ? 'more' : 'end'
    } catch {
      // the customer has seen why, and may try again
      if (own === run) status.value = 'failed'
    }
  }

  /** The next page, unless it is on its way or there is none. */
  const more = async () => {
    if (status.value === 'more' || status.value === 'failed') await fetchPage(page + 1)
  }
  /** From the beginning; the old rows stay until the new ones are there. */
  const reload = () => fetchPage(1)

  if (immediate) void reload()
  return {
    items,
    total,
    status,
    more,
    reload,
    isEmpty: computed(() => status.value === 'end' && !items.value.length),
  }
}
