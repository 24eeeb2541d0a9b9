import { expect, it } from 'vitest'
import { markedBrand, toAllProdBrand } from './records'

const brands = [
  { brandId: 1, name: '青禾映', images: [], tags: [] },
  { brandId: 2, name: '青禾映大师', images: [], tags: [] },
  { brandId: 31, name: '青禾映儿童', images: [], tags: [] },
]

it.each([
  ['zeva_gold', 2],
  ['gold', 2],
  // without a number
  ['dorve_guofeng', 31],
  // not sold in this city
  ['family', undefined],
  ['all_stores', undefined],
  [null, undefined],
])('the mark %s opens the brand %s', (mark, brandId) => {
  expect(markedBrand(brands, mark)?.brandId).toBe(brandId)
})

it('leaves out tags without a name', () => {
  const tags = [{ tagId: 0 }, { tagId: 1, name: '求职' }] as { tagId: number; name: string }[]
  expect(toAllProdBrand({ brandId: 1, name: '青禾映', tags }).tags).toEqual([tags[1]])
})
