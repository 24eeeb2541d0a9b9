import { onTrack } from '@/core/analytics'
import { type LivingPage, topPage } from '@/core/navigation/stack'
import type { TouchEvent } from './engine'

const listeners = new WeakMap<LivingPage, (event: TouchEvent) => void>()
/** Events from before the page's touch points were loaded. */
const early = new WeakMap<LivingPage, TouchEvent[]>()

/** Assigns every tracked event to the page on top. */
export const collectPageEvents = () =>
  onTrack(({ name, data, unTouch }) => {
    const page = topPage()
    if (!page || unTouch) return
    const listener = listeners.get(page)
    if (listener) listener({ name, data })
    else early.set(page, [...(early.get(page) ?? []), { name, data }])
  })

/** Calls `listener` with "page_begin", all events so far, and all later ones. */
export function onPageEvent(page: LivingPage, listener: (event: TouchEvent) => void) {
  listeners.set(page, listener)
  for (const event of [{ name: 'page_begin', data: {} }, ...(early.get(page) ?? [])]) listener(event)
}
