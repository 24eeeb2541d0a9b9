import { type LivingPage, usePage } from './stack'

const reloads = new WeakMap<LivingPage, () => Promise<unknown>>()

/** What pulling the page down does. The page table says which pages can be pulled. */
export function usePullRefresh(reload: () => Promise<unknown>) {
  reloads.set(usePage(), reload)
}

export const refresh = (page: LivingPage) => reloads.get(page)?.()
