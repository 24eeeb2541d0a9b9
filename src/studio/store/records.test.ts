import { expect, it } from 'vitest'
import { sortStoreByDistance, type Store, toPickableStores } from './records'

const store = (id: number, location: string) => ({ id, location }) as Store

it('puts the nearest store first, those without a place last, and words the distance', () => {
  const stores = [
    store(1, ''),
    store(2, '121.4737,31.2304'),
    store(3, '120.1551,30.2741'),
    store(4, '120.1680,30.2741'),
  ]
  const sorted = sortStoreByDistance('30.2741', '120.1551', stores)
  expect(sorted.map(({ id, distanceText }) => [id, distanceText])).toEqual([
    [3, '0KM'],
    [4, '1.24KM'],
    [2, '>50KM'],
    [1, undefined],
  ])
  expect(sortStoreByDistance('', '', stores)).toBe(stores)
})

it('offers the recommended stores first and marks those that lack the product', () => {
  const stores = [store(1, ''), store(2, '')]
  const offered = toPickableStores({
    allStores: stores,
    tempStores: stores,
    recommendList: [{ storeId: 2, weight: 5, tags: ['crowded'] }],
    patronizedIds: [1],
  })
  expect(
    offered.map(({ id, weight, crowded, noProduct, patronized }) => ({
      id,
      weight,
      crowded,
      noProduct,
      patronized,
    })),
  ).toEqual([
    { id: 2, weight: 5, crowded: true, noProduct: false, patronized: false },
    { id: 1, weight: 0, crowded: false, noProduct: true, patronized: true },
  ])
})
