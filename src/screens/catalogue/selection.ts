import type { AllProdCategory } from '@/studio/product/records'

/** The current category, which both columns follow. */
export interface Selection {
  first: number
  second?: number
  /** After 'tap' the products scroll; after 'scroll' the categories do. */
  by: 'tap' | 'scroll'
}

/** The cards of a category or subcategory. */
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
