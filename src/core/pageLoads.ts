import { hasInjectionContext, inject, onScopeDispose } from 'vue'
import { gotNoReply } from './apiError'
import { untilBackOn } from './navigation/presence'
import { type LivingPage, pageKey } from './navigation/stack'
import { whenReconnected } from './network'
import { silently } from './request'

const retries = new WeakMap<LivingPage, Set<() => unknown>>()

/** Registers a load with its page, so that `retryPage` repeats it after a failure. Returns the page. */
export function registerLoad(retryIfFailed: () => unknown): LivingPage | undefined {
  const page = hasInjectionContext() ? inject(pageKey, undefined) : undefined
  if (!page) return
  const ofPage = retries.get(page) ?? new Set()
  retries.set(page, ofPage.add(retryIfFailed))
  onScopeDispose(() => ofPage.delete(retryIfFailed), true)
  return page
}

/** Repeats all failed loads of a page. */
export const retryPage = (page: LivingPage) => retries.get(page)?.forEach(retryIfFailed => retryIfFailed())

/** Repeats a load that got no answer when the network is back and its page is visible. */
export function retryWhenReconnected(failure: unknown, retryIfFailed: () => unknown, page?: LivingPage) {
  if (!gotNoReply(failure)) return
  const retry = async () => {
    if (page) await untilBackOn(page)
    // the customer has read the message of the first failure
    silently(retryIfFailed)
  }
  whenReconnected(retry)
}
