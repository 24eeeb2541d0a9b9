import { overlayText } from '../notices'
import { useExclusive } from '../useExclusive'
import { topLayer } from './layers'
import { type LivingPage, topPage, usePage } from './stack'

/** A second press this soon after a layer has opened is still about what lies below it, in ms. */
const DOUBLE_PRESS = 300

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
  if (layer)
    return async () => {
      if (performance.now() - layer.openedAt > DOUBLE_PRESS) layer.close?.()
      return false
    }

  const page = topPage()!
  const guard = guards.get(page)
  if (!guard) return
  return async () => {
    // a question below the waiting overlay could not be answered
    const answer = overlayText() === undefined && !!(await guard())
    // the step that follows does not ask again
    if (answer) guards.delete(page)
    return answer
  }
}
