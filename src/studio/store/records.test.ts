import { expect, it } from 'vitest'
import { inListOrder, sortStoreByDistance, type Store, toPickableStores } from './records'

const store = (id: number, location: string) => ({ id, location }) as Store

it('sorts the nearest store first and those without a location last, and adds the distance', () => {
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

it('lists the nearest store first, or by `sort` without distances, and no virtual stores', () => {
  const stores = [
    { id: 1, sort: 9 },
    { id: 2, sort: 5, distance: 8 },
    { id: 3, sort: 7, distance: 0.4 },
    { id: 4, sort: 1, isVirtualStore: true },
  ] as Store[]
  const ids = (list: Store[]) => inListOrder(list).map(({ id }) => id)
  expect(ids(stores)).toEqual([3, 2, 1])
  expect(ids(stores.map(store => ({ ...store, distance: undefined })))).toEqual([2, 3, 1])
})

it('lists the recommended stores first and marks those without the product', () => {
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
