import { expect, test } from 'vitest'
import type { Product } from '../olderCatalogue'
import { getRecommendList } from './recommend'

const sold = (id: number, more = {}) => ({ id, saleStores: [101], ...more })
const categories: Record<number, object[]> = {
  1: [sold(11), sold(12), sold(13, { saleStores: [102] }), sold(14, { isEntity: true })],
  2: [sold(21), sold(12), sold(22)],
}
const nodeBy = (id: number) => categories[id] && ({ children: categories[id] } as Product)
const booked = (productId: number, more = {}) => ({
  productId,
  categoryId: Math.floor(productId / 10),
  ...more,
})

test.each([
  ['other products that the store can shoot, each once', [booked(11), booked(21), booked(91)], [12, 22]],
  [
    'nothing when it only has packages and goods',
    [booked(11, { subPackageId: 5 }), booked(14, { isEntity: true })],
    [],
  ],
])('a booking is offered %s', (_, products, ids) => {
  expect(getRecommendList(products, 101, nodeBy).map(({ id }) => id)).toEqual(ids)
})
