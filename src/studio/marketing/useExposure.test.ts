import { afterEach, expect, it, vi } from 'vitest'
import { createApp, effectScope, shallowRef } from 'vue'
import { livingPages, pageKey, showPage } from '@/core/navigation/stack'
import { useExposure } from './useExposure'

const open = (name: string, depth: number) =>
  showPage(
    {
      row: { page: `/${name}`, title: name, screen: async () => ({ default: {} }) },
      params: {},
      address: `/${name}`,
    },
    depth,
  )

const scope = effectScope()
afterEach(() => {
  scope.stop()
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

it('reports how long the element was visible', () => {
  vi.useFakeTimers()
  let scrollTo = (_isIntersecting: boolean) => {}
  class Observer {
    observe = () => {}
    disconnect = () => {}
    constructor(callback: (entries: { isIntersecting: boolean }[]) => void) {
      scrollTo = isIntersecting => callback([{ isIntersecting }])
    }
  }
  vi.stubGlobal('IntersectionObserver', Observer)

  open('page', 0)
  const durations: number[] = []
  const app = createApp({}).provide(pageKey, livingPages.value[0])
  app.runWithContext(() =>
    scope.run(() =>
      useExposure(shallowRef(document.createElement('div')), duration => durations.push(duration)),
    ),
  )

  scrollTo(false)
  vi.advanceTimersByTime(500)
  scrollTo(true)
  vi.advanceTimersByTime(3000)
  scrollTo(false)
  vi.advanceTimersByTime(500)
  scrollTo(true)
  vi.advanceTimersByTime(1000)
  open('cover', 1)
  vi.advanceTimersByTime(60_000)
  open('page', 0)
  vi.advanceTimersByTime(2000)
  scrollTo(false)
  expect(durations).toEqual([3000, 1000, 2000])
})
