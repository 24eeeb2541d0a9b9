import { watch } from 'vue'
import { Outdated } from '../apiError'
import { isOnScreen, type LivingPage, livingPages, topPage } from './stack'

/** Returns a function that tells whether the customer is still on the current page. */
export function presence() {
  const page = topPage()
  return () => topPage() === page
}

/**
 * Waits for `work`, and rejects silently if the customer has left the page meanwhile, so that nothing after
 * it runs: `await unlessLeft(save()); appRouter.back()`.
 */
export async function unlessLeft<T>(work: Promise<T>): Promise<T> {
  const isHere = presence()
  const result = await work
  if (!isHere()) throw new Outdated()
  return result
}

/** Resolves when the page is visible again, or was closed. With `orOnTab`, any tab will do. */
export async function untilBackOn(page: LivingPage, { orOnTab = false } = {}) {
  const isDone = () =>
    isOnScreen(page) || !livingPages.value.includes(page) || (orOnTab && !!topPage()?.row.tab)
  if (!isDone()) await new Promise(resolve => watch(isDone, resolve, { once: true }))
}
