import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { effectScope, type EffectScope } from 'vue'
import { pictureSize } from '@/core/picture'
import type { Post } from '../community/records'
import { useCommunity } from '../community/store'
import { usePostList } from './usePostList'

vi.mock('@/core/picture', async original => ({ ...(await original()), pictureSize: vi.fn() }))

const pageOf = (...ids: number[]) => ({
  list: ids.map(contentId => ({ contentId, host: '', coverImg: `/${contentId}.jpg`, isLike: false }) as Post),
  total: ids.length,
})

let scope: EffectScope
const listOf = (fetchPage: Parameters<typeof usePostList>[0]) =>
  scope.run(() => usePostList(fetchPage, { immediate: false }))!

beforeEach(() => {
  setActivePinia(createPinia())
  scope = effectScope()
  vi.mocked(pictureSize).mockResolvedValue({ width: 100, height: 100 })
})
afterEach(() => {
  scope.stop()
  vi.useRealTimers()
})

it('a change applies to every list, even to a page that is still loading', async () => {
  const [loaded, loading] = [listOf(async () => pageOf(1, 2)), listOf(async () => pageOf(1, 2))]
  await loaded.more()
  const pending = loading.more()
  useCommunity().noteChange({ contentId: 1, isDelete: true })
  useCommunity().noteChange({ contentId: 2, isLike: true })
  await pending
  for (const list of [loaded, loading]) expect(list.items).toMatchObject([{ contentId: 2, isLike: true }])
})

it('a new post appears once, at the top, and a changed cover is measured again', async () => {
  const list = listOf(async () => pageOf(1, 2))
  await list.more()
  await list.putFirst(pageOf(2).list[0])
  vi.mocked(pictureSize).mockResolvedValue({ width: 100, height: 50 })
  useCommunity().noteChange({ contentId: 2, coverImg: '/wide.jpg' })
  await expect.poll(() => list.items).toMatchObject([{ contentId: 2, imgHeight: 50 }, { contentId: 1 }])
})

it('a cover that does not load delays its page by three seconds at most', async () => {
  vi.useFakeTimers()
  vi.mocked(pictureSize).mockReturnValueOnce(new Promise(() => {}))
  const list = listOf(async () => pageOf(1, 2))
  void list.more()
  await vi.advanceTimersByTimeAsync(3000)
  expect(list.items.map(({ imgHeight }) => imgHeight)).toEqual([239, 100])
})
