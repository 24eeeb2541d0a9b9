import { shallowReactive, watch } from 'vue'
import { topLayer } from './navigation/layers'
import { type LivingPage, topPage } from './navigation/stack'
import { overlayText } from './notices'

/** How long the page must be free of layers, in ms, since another page often opens when a layer closes. */
const CLEAR_TIME = 500

const waiting = shallowReactive(new WeakMap<LivingPage, (() => void)[]>())

/**
 * Wait for it before opening something without a tap, such as a marketing pop-up. Resolves when the page is
 * visible without layers, for one caller at a time.
 */
export const whenClear = (page: LivingPage) =>
  new Promise<void>(show => waiting.set(page, [...(waiting.get(page) ?? []), show]))

const isClear = () => !topLayer() && overlayText() === undefined
let timer: ReturnType<typeof setTimeout>

watch(
  () => (isClear() && waiting.get(topPage()!)) || [],
  ([show, ...others]) => {
    clearTimeout(timer)
    if (!show) return
    const page = topPage()!
    timer = setTimeout(() => {
      waiting.set(page, others)
      show()
    }, CLEAR_TIME)
  },
)
