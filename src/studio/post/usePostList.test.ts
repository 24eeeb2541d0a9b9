import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { effectScope, type EffectScope } from 'vue'
import type { Post } from '../community/records'
import { useCommunity } from '../community/store'
import { coverSize } from './cover'
import { usePostList } from './usePostList'

/** Pictures that are 100 px wide and 100 or, for changed covers, 50 px high. The third one never loads. */
class FakePicture {
  src = ''
  get naturalWidth() {
    return this.src.includes('/3.jpg') ? 0 : 100
  }
  get naturalHeight() {
    return this.src.includes('/wide') ? 50 : 100
  }
}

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
  vi.stubGlobal('Image', FakePicture)
})
afterEach(() => {
  scope.stop()
  vi.unstubAllGlobals()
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
  useCommunity().noteChange({ contentId: 2, coverImg: '/wide.jpg' })
  await expect.poll(() => list.items).toMatchObject([{ coverImg: '/wide.jpg' }, { contentId: 1 }])
  expect(list.items.map(coverSize)).toMatchObject([{ height: 50 }, { height: 100 }])
})

it('posts wait for the covers above them, but for three seconds at most', async () => {
  vi.useFakeTimers()
  const list = listOf(async () => pageOf(1, 3, 4))
  void list.more()
  await vi.advanceTimersByTimeAsync(100)
  expect(list.items).toMatchObject([{ contentId: 1 }])
  expect(list.status).toBe('loading')
  await vi.advanceTimersByTimeAsync(3000)
  expect(list.items.map(coverSize)).toMatchObject([{ height: 100 }, { height: 239 }, { height: 100 }])
})
