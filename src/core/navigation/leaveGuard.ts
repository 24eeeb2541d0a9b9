import { useExclusive } from '../useExclusive'
import { type LivingPage, topPage, usePage } from './stack'

const guards = new WeakMap<LivingPage, () => Promise<boolean | undefined>>()

/**
 * Asks before the customer goes back from this page; on false they stay. Other ways on, such as the tab bar
 * or a page opened from here, do not ask.
 */
export function onBeforeLeave(ask: () => boolean | Promise<boolean | undefined>) {
  guards.set(usePage(), useExclusive(async () => ask()).run)
}

const guardOfTop = () => guards.get(topPage()!)

/** Whether the page that shows wants to be asked. */
export const isGuarded = () => !!guardOfTop()

/** Whether the customer may go back from the page that shows. No, too, while they are still being asked. */
export async function mayLeave() {
  const guard = guardOfTop()
  if (!guard) return true
  const answer = !!(await guard())
  // the step that follows does not ask again
  if (answer) guards.delete(topPage()!)
  return answer
}
