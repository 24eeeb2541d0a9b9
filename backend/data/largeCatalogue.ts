import { range } from 'es-toolkit'
import type { AllProdCategory } from '../../src/studio/product/records'
import { PICTURES, scene } from './pictures'

/** For scrolling tests: 40 categories with 15 cards each, more than any city has. */
export const largeCatalogue = (): AllProdCategory[] =>
  range(40).map(category => ({
    categoryId: category + 1,
    name: `第${category + 1}类`,
    cards: range(15).map(card => ({
      cardId: category * 100 + card,
      image: { url: PICTURES + scene(`film/${card}`, 'landscape'), width: 1200, height: 800 },
    })),
  }))
