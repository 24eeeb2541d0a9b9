import { expect, it, vi } from 'vitest'
import { usePagedList } from './usePagedList'

const settled = () => new Promise(resolve => setTimeout(resolve))
const rows = (...ids: number[]) => ids.map(id => ({ id }))

it('grows page by page, without a row twice, up to the end', async () => {
  const pages = [rows(1, 2), rows(2, 3), rows(4)]
  const load = vi.fn(async ({ page }: { page: number }) => ({ list: pages[page - 1], total: 5 }))
  const { items, status, more } = usePagedList(load, { pageSize: 2, key: 'id' })
  await settled()
  await Promise.all([more(), more()])
  expect(load).toHaveBeenCalledTimes(2)
  expect(status.value).toBe('more')
  await more()
  expect(items.value).toEqual(rows(1, 2, 3, 4))
  expect(status.value).toBe('end')
  await more()
  expect(load).toHaveBeenCalledTimes(3)
})

it('asks for the same page again after a failure', async () => {
  const load = vi
    .fn()
    .mockResolvedValueOnce({ list: rows(1), total: 2 })
    .mockRejectedValueOnce(new Error())
  load.mockResolvedValueOnce({ list: rows(2), total: 2 })
  const { items, status, more } = usePagedList<{ id: number }>(load, { pageSize: 1, key: 'id' })
  await settled()
  await more()
  expect(status.value).toBe('failed')
  await more()
  expect(items.value).toEqual(rows(1, 2))
  expect(load.mock.calls.map(([params]) => params.page)).toEqual([1, 2, 2])
})

it('drops the reply that a reload has overtaken', async () => {
  const answers: ((page: { list: { id: number }[]; total: number }) => void)[] = []
  const load = () => new Promise<{ list: { id: number }[]; total: number }>(resolve => answers.push(resolve))
  const { items, reload } = usePagedList(load, { key: 'id' })
  void reload()
  answers[1]({ list: rows(2), total: 1 })
  await settled()
  answers[0]({ list: rows(1), total: 1 })
  await settled()
  expect(items.value).toEqual(rows(2))
})
