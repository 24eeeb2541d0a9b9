import { inject, type InjectionKey } from 'vue'

export interface PageScroll {
  /** Pixels that lie above the window. */
  top: number
  /** The customer scrolls, or did so a moment ago: what floats over the page steps aside. */
  isMoving: boolean
  toTop: () => void
}

export const pageScrollKey: InjectionKey<PageScroll> = Symbol('scroll')

/** The scrolling of the page in whose frame a component stands. */
export function usePageScroll(): PageScroll {
  const scroll = inject(pageScrollKey)
  if (!scroll) throw new Error('usePageScroll needs a PageFrame around it')
  return scroll
}
