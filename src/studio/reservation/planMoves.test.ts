import { expect, it } from 'vitest'
import { changeStore, confirmedPlan, moveTo, withAssignedProducts } from './planMoves'
import type { CustomPlanItem } from './plans'
import { newReserveOrder } from './records'

/** Product ids by store. */
const SHOOTS: Record<number, number[]> = { 1: [11], 2: [11, 12], 3: [11, 12] }

const item = (storeId: number, storeIds: number[], selectedProdIds: number[] = [11]): CustomPlanItem => ({
  ...newReserveOrder({
    cityId: '1',
    storeType: 'blue',
    storeId,
    products: [11, 12].map(productId => ({ productId, num: 1, peopleNum: 1, services: [] })),
  }),
  storeList: storeIds.map(id => ({
    storeId: id,
    name: '',
    type: 'blue',
    priceAreaId: 1,
    productIds: SHOOTS[id],
    subPackageIds: [],
  })),
  price: 0,
  discount: 0,
  subPackages: [],
  selectedProdIds,
  selectedSubPackageIds: [],
})

it.each([
  ['a free store', [item(1, [1, 3]), item(2, [2])], 3, [3, 2]],
  ['the store of another booking, which gets the old one', [item(1, [1, 2]), item(2, [2, 1, 3])], 2, [2, 1]],
  ['the only store of another booking, which keeps it', [item(1, [1, 2]), item(2, [2])], 2, [2, 2]],
])('the first booking changes to %s', (_, plan, storeId, stores) => {
  const confirmed = confirmedPlan(changeStore(plan, 0, storeId))
  expect(confirmed.map(booking => booking.storeId)).toEqual(stores)
  for (const booking of confirmed)
    expect(booking.storeList.map(store => store.storeId).filter(id => stores.includes(id))).toEqual([
      booking.storeId,
    ])
})

it('moving a product changes the booking to a store that can shoot it, and removes the empty booking', () => {
  const plan = [item(1, [1, 2, 3]), item(3, [2, 3], [12])]
  const moved = moveTo(plan, 0, { kind: 'selectedProdIds', id: 12 }, plan)
  expect(confirmedPlan(moved.map(withAssignedProducts))).toMatchObject([
    {
      storeId: 2,
      storeList: [{ storeId: 2 }, { storeId: 3 }],
      products: [{ productId: 11 }, { productId: 12 }],
    },
  ])
})
