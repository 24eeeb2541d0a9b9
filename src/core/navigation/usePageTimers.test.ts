import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { createApp, effectScope } from 'vue'
import { livingPages, pageKey, showPage } from './stack'
import { usePageTimers } from './usePageTimers'

const open = (name: string, depth: number) =>
  showPage(
    {
      row: { page: `/${name}`, title: name, screen: async () => ({ default: {} }) },
      params: {},
      address: `/${name}`,
    },
    depth,
  )

/** The timers of a page that other pages cover and uncover. */
const scope = effectScope()
const cover = () => open('cover', 1)
const uncover = () => open('page', 0)

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

function timers() {
  uncover()
  const app = createApp({}).provide(pageKey, livingPages.value[0])
  return app.runWithContext(() => scope.run(usePageTimers)!)
}

it('timers only run while the page is visible, and stop when it is closed', () => {
  const { timeout, interval } = timers()
  const once = vi.fn()
  const often = vi.fn()
  const stopped = vi.fn()
  timeout(once, 10_000)
  interval(often, 1000)
  const stop = timeout(stopped, 5000)

  vi.advanceTimersByTime(2500)
  cover()
  stop()
  vi.advanceTimersByTime(60_000)
  expect(often).toHaveBeenCalledTimes(2)

  uncover()
  vi.advanceTimersByTime(999)
  expect(often).toHaveBeenCalledTimes(2)
  vi.advanceTimersByTime(1)
  expect(often).toHaveBeenCalledTimes(3)
  cover()
  vi.advanceTimersByTime(60_000)
  uncover()
  vi.advanceTimersByTime(6499)
  expect(once).not.toHaveBeenCalled()
  vi.advanceTimersByTime(1)
  expect(once).toHaveBeenCalledOnce()

  timeout(once, 1000)
  scope.stop()
  timeout(once, 1000)
  vi.advanceTimersByTime(60_000)
  expect(once).toHaveBeenCalledOnce()
  expect(often).toHaveBeenCalledTimes(9)
  expect(stopped).not.toHaveBeenCalled()
})
