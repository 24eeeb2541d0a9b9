import type { SearchWord } from '@/studio/product/records'

export const toChips = (words: SearchWord[]) =>
  words.map(({ searchTermId, ...word }) => ({ ...word, id: searchTermId }))
