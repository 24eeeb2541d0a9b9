import { onTrack } from '@/core/analytics'
import { type LivingPage, topPage } from '@/core/navigation/stack'
import type { TouchEvent } from './engine'

const listeners = new WeakMap<LivingPage, (event: TouchEvent) => void>()
/** Events of pages whose touch points are not there yet. */
const early = new WeakMap<LivingPage, TouchEvent[]>()

/** From now on, each tracked event is one of the page on top. */
export const collectPageEvents = () =>
  onTrack(({ name, data, unTouch }) => {
    const page = topPage()
    if (!page || unTouch) return
    const listener = listeners.get(page)
    if (listener) listener({ name, data })
    else early.set(page, [...(early.get(page) ?? []), { name, data }])
  })

/** Tells of the page's beginning, of its events so far, and of those to come. */
export function onPageEvent(page: LivingPage, listener: (event: TouchEvent) => void) {
  listeners.set(page, listener)
  for (const event of [{ name: 'page_begin', data: {} }, ...(early.get(page) ?? [])]) listener(event)
}
