import { expect, it, vi } from 'vitest'
import { nextTick, ref } from 'vue'
import { ApiError } from './apiError'
import { type Page, usePagedList } from './usePagedList'

type Row = { id: number; liked?: boolean }

const settled = () => new Promise(resolve => setTimeout(resolve))
const rows = (...ids: number[]): Row[] => ids.map(id => ({ id }))

/** A list with its first page of two rows. The test can change the rows of the back end. */
async function open(...ids: number[]) {
  const backend = { rows: rows(...ids) }
  const load = vi.fn(async ({ page }: { page: number }): Promise<Page<Row>> => ({
    list: backend.rows.slice(page * 2 - 2, page * 2),
    total: backend.rows.length,
  }))
  const tab = ref('all')
  const list = usePagedList(load, { pageSize: 2, key: 'id', watch: tab })
  await settled()
  return { list, load, backend, tab, asked: () => load.mock.calls.map(([{ page }]) => page) }
}

it('loads page by page without duplicates, up to the end', async () => {
  const { list, asked } = await open(1, 2, 2, 3, 4)
  await Promise.all([list.more(), list.more()])
  expect([asked(), list.status]).toEqual([[1, 2], 'more'])
  await list.more()
  await list.more()
  expect([asked(), list.status, list.items]).toEqual([[1, 2, 3], 'end', rows(1, 2, 3, 4)])
})

it.each([
  ['marked as the last one', (page: number) => ({ list: rows(page), isLast: page === 2 }), 2],
  ['empty, whatever the total', (page: number) => ({ list: page > 2 ? [] : rows(page), total: 1000 }), 3],
])('ends with the page that is %s', async (_, reply, pages) => {
  const load = vi.fn(async ({ page }: { page: number }): Promise<Page<Row>> => reply(page))
  const list = usePagedList(load, { key: 'id', immediate: false })
  while (list.status === 'more') await list.more()
  expect([list.items, load.mock.calls.length]).toEqual([rows(1, 2), pages])
})

it.each([
  ['more', [1, 2, 2], rows(1, 2, 7, 8)],
  ['reload', [1, 1, 1], rows(5, 6)],
] as const)('repeats the same page after a failed %s', async (step, pages, items) => {
  const { list, load, backend, asked } = await open(1, 2, 3, 4)
  backend.rows = rows(5, 6, 7, 8)
  load.mockRejectedValueOnce(new ApiError())
  await list[step]()
  expect(list.status).toBe('failed')
  await list.more()
  expect([asked(), list.items]).toEqual([pages, items])
})

it('clears the list for a new query, and ignores the reply to the old one', async () => {
  const { list, load, backend, tab } = await open(1, 2, 3)
  let answer!: (page: Page<Row>) => void
  load.mockReturnValueOnce(new Promise(resolve => (answer = resolve)))
  void list.more()
  backend.rows = []
  tab.value = 'used'
  await nextTick()
  expect(list.items).toEqual([])
  await settled()
  answer({ list: rows(3), total: 3 })
  await settled()
  expect(list.isEmpty).toBe(true)
})

it('skips no row after another one was removed', async () => {
  const { list, backend } = await open(1, 2, 3, 4, 5, 6)
  await list.more()
  backend.rows.shift()
  list.remove({ id: 1 })
  list.replace({ id: 2, liked: true })
  while (list.status === 'more') await list.more()
  expect(list.items).toEqual([{ id: 2, liked: true }, ...rows(3, 4, 5, 6)])
})

it('refresh loads all current pages again', async () => {
  const { list, backend } = await open(1, 2, 3, 4, 5)
  await list.more()
  backend.rows.unshift({ id: 0 })
  await list.refresh()
  expect([list.items, list.status]).toEqual([rows(0, 1, 2, 3), 'more'])
})
