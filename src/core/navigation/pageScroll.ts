import { inject, type InjectionKey } from 'vue'

interface PageScroll {
  /** Scrolled distance in px. */
  top: number
  /** True during scrolling and shortly afterwards; floating buttons hide meanwhile. */
  isMoving: boolean
  toTop: () => void
}

export const pageScrollKey: InjectionKey<PageScroll> = Symbol('scroll')

/** The scroll position of the surrounding page. */
export function usePageScroll(): PageScroll {
  const scroll = inject(pageScrollKey)
  if (!scroll) throw new Error('usePageScroll needs a PageFrame around it')
  return scroll
}
