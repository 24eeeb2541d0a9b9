import type { AllProdCard, AllProdCategory } from '@/studio/product/records'

// In the design's units, and known before anything is drawn.

export const TITLE = 98
const SUBTITLE = 72
const GAP = 20

/** Cards are as wide as their column; pictures keep their proportions. */
export function cardSize({ image }: AllProdCard) {
  const width = 526
  return { width, height: image ? Math.round((width * image.height) / image.width) : 0 }
}

const cardsHeight = (cards: AllProdCard[]) =>
  cards.reduce((sum, card) => sum + (card.image ? cardSize(card).height + GAP : 0), 0)

/** A category with its title, its cards, and the categories below it. */
export const heightOf = ({ cards, children = [] }: AllProdCategory): number =>
  children.reduce(
    (sum, { cards }) => sum + (cards.length ? SUBTITLE + cardsHeight(cards) : 0),
    TITLE + cardsHeight(cards),
  )
