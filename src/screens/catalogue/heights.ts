import { sumBy } from 'es-toolkit'
import type { AllProdCard, AllProdCategory } from '@/studio/product/records'

// Heights in rpx, computed so that lists have their final size before rendering.

export const TITLE = 98
const SUBTITLE = 72
const GAP = 20

/** Cards fill the column's width; pictures keep their proportions. */
export function cardSize({ image }: AllProdCard) {
  const width = 526
  return { width, height: image ? Math.round((width * image.height) / image.width) : 0 }
}

const cardsHeight = (cards: AllProdCard[]) =>
  sumBy(cards, card => (card.image ? cardSize(card).height + GAP : 0))

/** The height of a category with title, cards and subcategories. */
export const heightOf = ({ cards, children = [] }: AllProdCategory): number =>
  TITLE +
  cardsHeight(cards) +
  sumBy(children, ({ cards }) => (cards.length ? SUBTITLE + cardsHeight(cards) : 0))
