import { createEventHook } from '@vueuse/core'
import { type LivingPage, usePage } from './stack'

const reloads = new WeakMap<LivingPage, () => Promise<unknown>>()

/** What pulling the page down does. The page table says which pages can be pulled. */
export function usePullRefresh(reload: () => Promise<unknown>) {
  reloads.set(usePage(), reload)
}

export const refresh = (page: LivingPage) => reloads.get(page)?.()

/** Goes out after a login and after another city was chosen: pages that show what depends on it load anew. */
export const refreshData = createEventHook()
