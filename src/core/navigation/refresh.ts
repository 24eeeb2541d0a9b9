import { type LivingPage, usePage } from './stack'

const reloads = new WeakMap<LivingPage, () => Promise<unknown>>()

/** Sets what pull to refresh does. The page table enables it with `pullRefresh`. */
export function usePullRefresh(reload: () => Promise<unknown>) {
  reloads.set(usePage(), reload)
}

export const refresh = (page: LivingPage) => reloads.get(page)?.()
