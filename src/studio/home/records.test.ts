import { expect, it } from 'vitest'
import { BRANDS } from '../brands/records'
import {
  arrangeObjects,
  firstRows,
  type HotProduct,
  type RecommendedItem,
  toBanners,
  toBrandSections,
} from './records'

const products = (sizes: number[]) =>
  sizes.map((size, index) => ({ productId: index + 1, size }) as HotProduct)

it.each([
  [[1, 1, 1], [[1, 2, 3]]],
  [
    [2, 1, 1, 1],
    [[2, 3, 4], [1]],
  ],
  [
    [2, 1, 1, 2, 1],
    [[4, 5], [1, 3], [2]],
  ],
  [
    [1, 1, 1, 1, 1, 1],
    [
      [1, 2, 3],
      [4, 5, 6],
    ],
  ],
  [
    [1, 1, 2, 1],
    [
      [3, 4],
      [1, 2],
    ],
  ],
  [[], []],
])('arranges products of the sizes %j in the rows %j', (sizes, rows) => {
  expect(arrangeObjects(products(sizes)).map(row => row.map(item => item.productId))).toEqual(rows)
})

it('arranges many products without a size in a short time', () => {
  const start = performance.now()
  arrangeObjects(products(Array(60).fill(0)))
  expect(performance.now() - start).toBeLessThan(200)
})

it.each([
  [[2, 1, 1, 1, 1, 1], 5],
  [[1, 1, 2, 2, 1], 3],
  [[1, 2], 2],
  // unknown sizes
  [[0, 0, 0, 2], 4],
])('two rows of the sizes %j show %i products', (sizes, shown) => {
  expect(firstRows(products(sizes), 2)).toHaveLength(shown)
})

it.each(['{broken', 'null'])('accepts a banner with the campaign data %s', reportData => {
  expect(toBanners([{ imageUrl: '/a', reportInfo: { reportData } }])[0]).toMatchObject({
    imgPath: '/a',
    reportData: {},
  })
})

it('keeps the other sections when a brand line has no list', () => {
  const [first, second] = BRANDS.filter(({ contentKey, home }) => contentKey && home?.sort)
  const sections = toBrandSections({}, [
    { brand: first.contentKey! },
    { brand: second.contentKey!, data: [{ sort: 1 } as RecommendedItem] },
  ])
  expect(sections.map(({ brand }) => brand)).toEqual([second.contentKey])
})
