import { beforeEach, expect, it, vi } from 'vitest'
import { createApp, effectScope, nextTick, ref } from 'vue'
import { ApiError } from './apiError'
import { type LivingPage, pageKey } from './navigation/stack'
import { retryPage } from './pageLoads'
import { reportError } from './reportError'
import { useLoad } from './useLoad'
import { usePagedList } from './usePagedList'

vi.mock('./reportError')
beforeEach(() => void vi.clearAllMocks())

/** A page with replies that the test controls. */
function open() {
  const calls: { resolve: (data: string) => void; reject: (failure: Error) => void }[] = []
  const city = ref('杭州')
  const page = effectScope()
  const ask = () => new Promise<string>((resolve, reject) => calls.push({ resolve, reject }))
  const load = page.run(() => useLoad(ask, { watch: city }))!

  async function answer(call: number, reply: string | Error) {
    if (reply instanceof Error) calls[call].reject(reply)
    else calls[call].resolve(reply)
    await new Promise(resolve => setTimeout(resolve))
    return [load.status, load.data]
  }
  return { load, city, page, calls, answer }
}

it('can be repeated after a failure, and keeps its data when a later load fails', async () => {
  const { load, answer } = open()
  expect(await answer(0, new ApiError())).toEqual(['failed', undefined])
  void load.reload()
  expect(load.status).toBe('loading')
  expect(await answer(1, 'stores')).toEqual(['done', 'stores'])
  void load.reload()
  expect(await answer(2, new ApiError())).toEqual(['failed', 'stores'])
  expect(reportError).not.toHaveBeenCalled()
})

it('repeats a failed load when the network is back, but not a refused one', async () => {
  const { load, calls, answer } = open()
  await answer(0, new ApiError('not for sale', 1, true))
  dispatchEvent(new Event('online'))
  expect(calls).toHaveLength(1)
  void load.reload()
  await answer(1, new ApiError())
  dispatchEvent(new Event('online'))
  expect(await answer(2, 'stores')).toEqual(['done', 'stores'])
})

it('reports unexpected errors', async () => {
  const mistake = new TypeError()
  expect(await open().answer(0, mistake)).toEqual(['failed', undefined])
  expect(reportError).toHaveBeenCalledWith(mistake)
})

it.each(['old', new ApiError()])('ignores the result of an older load: %s', async late => {
  const { load, answer } = open()
  void load.reload()
  await answer(1, 'new')
  expect(await answer(0, late)).toEqual(['done', 'new'])
})

it('clears the data when the city changes', async () => {
  const { city, answer } = open()
  await answer(0, '杭州的门店')
  city.value = '上海'
  await nextTick()
  expect(await answer(1, new ApiError())).toEqual(['failed', undefined])
})

it('repeats all failed loads of a page together', async () => {
  const page = {} as LivingPage
  const app = createApp({}).provide(pageKey, page)
  const lose = vi.fn(() => Promise.reject(new ApiError()))
  const find = vi.fn(async () => 'stores')
  app.runWithContext(() =>
    effectScope().run(() => {
      useLoad(lose)
      useLoad(find)
      usePagedList(lose, { key: 'id' as never })
    }),
  )
  await new Promise(resolve => setTimeout(resolve))
  retryPage(page)
  expect(lose).toHaveBeenCalledTimes(4)
  expect(find).toHaveBeenCalledTimes(1)
})

it('does nothing after its page is closed', async () => {
  const { load, page, calls, answer } = open()
  page.stop()
  expect(await answer(0, 'late')).toEqual(['loading', undefined])
  void load.reload()
  expect(calls).toHaveLength(1)
})
