import { overlayText } from '../notices'
import { useExclusive } from '../useExclusive'
import { topLayer } from './layers'
import { type LivingPage, topPage, usePage } from './stack'

/** Two presses within this time are one, in ms: an impatient customer would lose what the first has kept. */
const DOUBLE_PRESS = 300
let keptAt = -Infinity

const guards = new WeakMap<LivingPage, () => Promise<boolean | undefined>>()

/**
 * Asks before the customer goes back from this page; on false they stay. Other ways on, such as the tab bar
 * or a page opened from here, do not ask.
 */
export function onBeforeLeave(ask: () => boolean | Promise<boolean | undefined>) {
  guards.set(usePage(), useExclusive(async () => ask()).run)
}

/** Whether the page that shows wants to be asked. */
export const isGuarded = () => guards.has(topPage()!)

/**
 * What a step back does before it leaves the page that shows, if there is anything: it closes the top layer, or
 * else lets the page ask. The promise says whether the customer may leave now. A step of the app itself
 * (`ignoresLayers`) takes the open layers with it.
 */
export function beforeStepBack({ ignoresLayers = false } = {}): (() => Promise<boolean>) | undefined {
  const layer = ignoresLayers ? undefined : topLayer()
  const page = topPage()!
  const guard = guards.get(page)
  const isSecondPress = !ignoresLayers && performance.now() - keptAt < DOUBLE_PRESS
  if (!layer && !guard && !isSecondPress) return

  return async () => {
    if (isSecondPress) return false
    keptAt = performance.now()
    if (layer) {
      layer.close?.()
      return false
    }
    // a question below the waiting overlay could not be answered
    const answer = overlayText() === undefined && !!(await guard!())
    if (answer) {
      keptAt = -Infinity
      // the step that follows does not ask again
      guards.delete(page)
    }
    return answer
  }
}
