import { hasInjectionContext, inject, onScopeDispose } from 'vue'
import { isSilence } from './apiError'
import { untilBackOn } from './navigation/presence'
import { type LivingPage, pageKey } from './navigation/stack'
import { whenReconnected } from './network'

const retries = new WeakMap<LivingPage, Set<() => unknown>>()

/** Takes part in the retry of the page that a load is made for. The answer is that page. */
export function joinPage(retryIfFailed: () => unknown): LivingPage | undefined {
  const page = hasInjectionContext() ? inject(pageKey, undefined) : undefined
  if (!page) return
  const ofPage = retries.get(page) ?? new Set()
  retries.set(page, ofPage.add(retryIfFailed))
  onScopeDispose(() => ofPage.delete(retryIfFailed), true)
  return page
}

/** A customer who asks for one part of a page again lacks the others that have failed, too. */
export const retryPage = (page: LivingPage) => retries.get(page)?.forEach(retryIfFailed => retryIfFailed())

/**
 * A load that got no answer is made again when the network is back and the customer sees its page. While other
 * calls are answered, the fault may last, and the customer decides.
 */
export function retryAfterSilence(failure: unknown, retryIfFailed: () => unknown, page?: LivingPage) {
  if (!isSilence(failure)) return
  const retry = async () => {
    if (page) await untilBackOn(page)
    retryIfFailed()
  }
  whenReconnected(retry, { afterReply: false })
}
