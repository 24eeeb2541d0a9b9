import { watch } from 'vue'
import { Outdated } from '../apiError'
import { isOnScreen, type LivingPage, livingPages, topPage } from './stack'

/** Notes the page that shows now. The answer tells later whether the customer is still on it. */
export function presence() {
  const page = topPage()
  return () => topPage() === page
}

/**
 * Waits for a reply on behalf of the page that shows. When the customer has left it meanwhile, this rejects
 * silently, so that nothing of what follows happens: `await unlessLeft(save()); appRouter.back()`.
 */
export async function unlessLeft<T>(work: Promise<T>): Promise<T> {
  const isHere = presence()
  const result = await work
  if (!isHere()) throw new Outdated()
  return result
}

/** Waits until the page shows again, or has been left for good. */
export async function untilBackOn(page: LivingPage) {
  const isDone = () => isOnScreen(page) || !livingPages.value.includes(page)
  if (!isDone()) await new Promise(resolve => watch(isDone, resolve, { once: true }))
}
