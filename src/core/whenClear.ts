import { shallowReactive, watch } from 'vue'
import { topLayer } from './navigation/layers'
import { type LivingPage, topPage } from './navigation/stack'
import { overlayText } from './notices'

/** A layer often closes because another page follows. So long the page has to lie open, in ms. */
const REST = 500

const waiting = shallowReactive(new WeakMap<LivingPage, (() => void)[]>())

/**
 * For what comes by itself, such as a marketing pop-up: waits until the customer sees the page with nothing over
 * it. One thing comes at a time.
 */
export const whenClear = (page: LivingPage) =>
  new Promise<void>(show => waiting.set(page, [...(waiting.get(page) ?? []), show]))

const isClear = () => !topLayer() && overlayText() === undefined
let rest: ReturnType<typeof setTimeout>

watch(
  () => (isClear() && waiting.get(topPage()!)) || [],
  ([show, ...others]) => {
    clearTimeout(rest)
    if (!show) return
    const page = topPage()!
    rest = setTimeout(() => {
      waiting.set(page, others)
      show()
    }, REST)
  },
)
