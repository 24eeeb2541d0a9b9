import { MINUTE } from '../storage'
import { phoneClock, updateNow } from '../time'
import { type LivingPage, onPageHide, onPageShow, usePage } from './stack'

/** Who was away for longer finds the page up to date. */
const LONG_TIME = 10 * MINUTE

/**
 * Runs when the customer sees the page again after a long time, on another page or in another app. Also works
 * out anew what depends on the time. It must not change what the customer has written or selected.
 */
export function onLateReturn(run: () => unknown) {
  let leftAt = phoneClock()
  onPageHide(() => (leftAt = phoneClock()))
  onPageShow(() => {
    if (phoneClock() - leftAt < LONG_TIME) return
    updateNow()
    void run()
  })
}

const reloads = new WeakMap<LivingPage, () => Promise<unknown>>()

/**
 * Sets what pull to refresh does. The page table enables it with `pullRefresh`. A late return does the same, or
 * `renew`, which keeps the place in a long list.
 */
export function usePullRefresh(reload: () => Promise<unknown>, renew: () => unknown = reload) {
  reloads.set(usePage(), reload)
  onLateReturn(renew)
}

export const refresh = (page: LivingPage) => reloads.get(page)?.()
