import { watch } from 'vue'
import { dismissDialogs, overlayText } from '../notices'
import { useExclusive } from '../useExclusive'
import { closeLayer, topLayer } from './layers'
import { type LivingPage, topPage, usePage } from './stack'

/**
 * Two steps back within this time (ms) count as one, so that a double press does not skip the question.
 */
const DOUBLE_PRESS = 300
let lastPressAt = -Infinity

/** The page that the customer has agreed to leave. Kept until the next tap: leaving can take two steps, or fail. */
let agreedToLeave: LivingPage | undefined
addEventListener('click', () => (agreedToLeave = undefined), { capture: true })

const guards = new WeakMap<LivingPage, () => Promise<boolean | undefined>>()

/**
 * Asks before the customer goes back from this page. False cancels the step. The tab bar and links to other
 * pages do not ask.
 */
export function onBeforeLeave(ask: () => boolean | Promise<boolean | undefined>) {
  guards.set(usePage(), useExclusive(async () => ask()).run)
}

/** Whether the current page has such a question. */
export const asksBeforeLeaving = () => guards.has(topPage()!)

/**
 * Returns a function to call before a step back. It closes the top layer or asks the questions of the pages
 * that the step closes, and resolves with whether to go back now. Undefined if there is neither.
 * `ignoresLayers` is for steps by the app, which close the layers anyway.
 */
export function beforeStepBack({ closing = [topPage()!], ignoresLayers = false } = {}):
  (() => Promise<boolean>) | undefined {
  if (agreedToLeave === topPage()) return

  const layer = ignoresLayers ? undefined : topLayer()
  const questions = closing.flatMap(page => guards.get(page) ?? [])
  const isSecondPress = !ignoresLayers && performance.now() - lastPressAt < DOUBLE_PRESS
  if (!layer && !questions.length && !isSecondPress) return

  return async () => {
    if (isSecondPress) return false
    lastPressAt = performance.now()
    if (layer) {
      closeLayer(layer)
      return false
    }
    const page = topPage()
    // Something may still be sent. When that ends, the page tells how, and may go back by itself.
    const stop = watch(overlayText, text => text === undefined && dismissDialogs(), { flush: 'sync' })
    let agrees: boolean | undefined = true
    for (const ask of questions) agrees &&= await ask()
    stop()
    if (!agrees) return false
    lastPressAt = -Infinity
    agreedToLeave = page
    return true
  }
}
