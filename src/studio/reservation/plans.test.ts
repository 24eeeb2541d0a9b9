import { expect, it } from 'vitest'
import { handleCustomPlan, handleSameStorePlan, type ReservePlanItem } from './plans'
import { newReserveOrder, type ReserveProduct } from './records'

const item = (
  storeId: number,
  stores: number[],
  products: Partial<ReserveProduct>[] = [],
): ReservePlanItem => ({
  ...newReserveOrder({
    cityId: '1',
    storeType: 'blue',
    storeId,
    storeList: stores.map(id => ({ storeId: id, name: '', type: 'blue', priceAreaId: 1 })),
    products: products as ReserveProduct[],
  }),
  price: 0,
  discount: 0,
})
const candidates = (items: ReservePlanItem[]) =>
  items.map(({ storeList }) => storeList.map(store => store.storeId))

it.each([
  [
    'changes one of two bookings in the same store',
    [item(1, [1, 2]), item(1, [1, 3]), item(2, [2])],
    [1, 3, 2],
    [[1], [1, 3], [2]],
  ],
  [
    'gives two bookings two different stores',
    [item(1, [1, 2]), item(1, [1, 2])],
    [1, 2],
    [
      [1, 2],
      [1, 2],
    ],
  ],
  ['keeps the store when there is no other', [item(1, [1]), item(1, [1])], [1, 1], [[1], [1]]],
])('%s', (_, items, stores, left) => {
  const spread = handleSameStorePlan(items)
  expect(spread.map(({ storeId }) => storeId)).toEqual(stores)
  expect(candidates(spread)).toEqual(left)
})

it('assigns to each store of a custom plan the products that it can shoot', () => {
  const plan = [
    item(1, [1, 2], [{ productId: 11 }]),
    item(2, [1, 2], [{ productId: 12 }, { productId: 13, subPackageId: 70 }]),
  ]
  const abilities = [
    { storeId: 1, productIds: [11], subPackageIds: [] },
    { storeId: 2, productIds: [11, 12], subPackageIds: [70] },
  ]
  const [first, second] = handleCustomPlan(abilities, plan, [
    { id: 70, name: '全家福', imgForShow: 'family.png' },
  ])
  expect(first).toMatchObject({
    selectedProdIds: [11],
    selectedSubPackageIds: [],
    products: [{ productId: 11 }],
  })
  expect(first.subPackages).toEqual([])
  expect(second).toMatchObject({
    selectedProdIds: [12],
    selectedSubPackageIds: [70],
    products: [{ productId: 11 }, { productId: 12 }],
    subPackages: [{ productName: '全家福套餐', img: 'family.png', products: [{ productId: 13 }] }],
  })
  expect(candidates([first, second])).toEqual([[1, 2], [2]])
})
