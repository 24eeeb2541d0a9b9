import { Outdated } from '../apiError'
import { topPage } from './stack'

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
