import { expect, it } from 'vitest'
import { type CartSku, toCartEntry } from './records'

const sku = {
  shopCartSkuId: 50,
  spuId: 1004,
  skuId: 100401,
  type: 'product',
  status: 'valid',
  name: '职业形象照',
  salePrice: 299.3,
  services: [
    { serviceId: 61, type: 'service', name: '妆发', salePrice: 50, num: 1 },
    { serviceId: 81, type: 'retail', name: '相框', salePrice: 50.1, num: 2 },
  ],
  reservation: {
    uuid: 5,
    productId: 100401,
    subjectJxjyNum: { 1: 3 },
    services: [
      { id: 61, serviceId: 61, serviceName: '妆发', type: 'service', num: 1, peopleNum: 1 },
      { id: 53, serviceId: 53, servicePackageName: '加修 3 张', type: 'jxjy', num: 1, peopleNum: 1 },
      { id: 81, serviceId: 81, serviceName: '相框', type: 'retail', num: 2, peopleNum: 1 },
    ],
  },
} as unknown as CartSku

it('separates the price of the product from that of its goods', () => {
  const { skuPrice, salePrice, product } = toCartEntry({ shopCartId: 5, skus: [sku] }, 'blue')!
  expect([salePrice, skuPrice]).toEqual([299.3, 199.1])
  expect(product).toMatchObject({ shopCartId: 5, categoryId: 1004, productName: '妆发、加修 3 张' })
  expect(product.services.map(({ num, isEntity }) => [num, isEntity])).toEqual([
    [1, false],
    [{ 1: 3 }, false],
    [2, true],
  ])
})

it('accepts amounts as text, and counts one piece without a number', () => {
  const services = [{ serviceId: 81, type: 'retail', name: '相框', salePrice: '50.1' }]
  const entry = toCartEntry(
    { shopCartId: 5, skus: [{ ...sku, salePrice: '299.30', services, reservation: undefined }] },
    'blue',
  )
  expect(entry).toMatchObject({ salePrice: 299.3, skuPrice: 249.2, product: { price: 299.3 } })
})

it.each([
  ['family', undefined, 'family-default.png', 'family-default.png'],
  ['family', 'own.png', 'own.png', 'own.png'],
  ['blue', undefined, undefined, 'product-default.png'],
] as const)('shows for a %s SKU with the picture %s: %s, and books it with %s', (brand, image, ...shown) => {
  const { skus, product } = toCartEntry({ shopCartId: 5, skus: [{ ...sku, image }] }, brand)!
  expect([skus[0].image, product.img].map(address => address?.split('/').pop())).toEqual(shown)
})

it.each([[[]], [undefined]])('leaves out an entry with the SKUs %j', skus => {
  expect(toCartEntry({ shopCartId: 5, skus }, 'blue')).toBeUndefined()
})
