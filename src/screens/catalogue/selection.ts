import type { AllProdCategory } from '@/studio/product/records'

/** The category that the customer looks at, and what brought them there: both columns follow it. */
export interface Selection {
  first: number
  second?: number
  /** A tap moves the products; scrolling the products moves the list of categories. */
  by: 'tap' | 'scroll'
}

/** Cards that stand together: a category's own, or those of one below it. */
export interface Section {
  first: AllProdCategory
  second?: AllProdCategory
}

export function sectionsOf(first: AllProdCategory): Section[] {
  const below = (first.children ?? []).map(second => ({ first, second }))
  return first.cards.length || !below.length ? [{ first }, ...below] : below
}

export const select = ({ first, second }: Section, by: Selection['by']): Selection => ({
  first: first.categoryId,
  second: second?.categoryId,
  by,
})
