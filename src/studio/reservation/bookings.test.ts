import { expect, it } from 'vitest'
import { handleNode, handleNodeMapOneNode, handleShopCartData } from '../olderCatalogue'
import type { SkuSelector } from '../sku/records'
import { build } from '../sku/selection'
import {
  handleShopCartToReserveProduct,
  orderToReserveOrder,
  staffReserveOrder,
  toReserveProducts,
} from './bookings'

const PRICES = [{ from: 'area' as const, price: 299, addPeoplePrice: 100 }]
const ALONE = { whiteCompositeConditions: [['4_1']] }
const offer: SkuSelector = {
  name: '',
  defaultSkuIds: [101],
  attributes: [
    {
      type: 1,
      attributeId: 1,
      name: '风格',
      skuIds: [101],
      values: [{ valueId: '11', name: '商务', skuIds: [101] }],
    },
    {
      type: 4,
      attributeId: 2,
      name: '人数',
      skuIds: [101],
      values: [{ valueId: '1', name: '1人', skuIds: [101], limit: { defaultNum: 1 } }],
    },
    {
      type: 6,
      attributeId: 3,
      name: '服务',
      skuIds: [101],
      limit: { isMultiple: true, ...ALONE },
      values: [
        {
          valueId: '61',
          name: '妆发',
          skuIds: [101],
          limit: ALONE,
          items: [{ serviceId: 61, servicePackageId: 6, num: 1, type: 'service' }],
        },
        { valueId: '62', name: '服装', skuIds: [101], limit: ALONE },
      ],
    },
    {
      type: 8,
      attributeId: 4,
      name: '带回家',
      skuIds: [101],
      limit: ALONE,
      values: [
        {
          valueId: '81',
          name: '相框',
          skuIds: [101],
          limit: ALONE,
          items: [{ serviceId: 81, servicePackageId: 0, num: 1, type: 'retail' }],
        },
      ],
    },
  ],
  skus: [
    {
      skuId: 101,
      name: '商务',
      parentId: 1001,
      parentName: '形象照',
      minPeopleNum: 1,
      maxPeopleNum: 4,
      photoNum: 1,
      prices: PRICES,
      servicePackages: [],
      services: [
        { serviceId: 61, name: '妆发', type: 'service', prices: PRICES },
        { serviceId: 81, name: '相框', type: 'retail', prices: PRICES },
      ],
    },
  ],
  defaultSkus: [{ defaultSkuId: 101, defaultConditions: ['1_11', '4_1', '6_61', '6_62', '8_81_3'] }],
}

it('books a selection with its services and goods', () => {
  const [product] = toReserveProducts({ selection: build(offer), packageId: 7, subPackageId: 70 })
  expect(product).toMatchObject({
    productId: 101,
    categoryId: 1001,
    categoryName: '形象照-商务',
    productName: '妆发',
    subPackageId: 70,
    priceFrom: 'area',
  })
  expect(product.shopCartId).toBe(product.uuid)
  expect(product.services.map(({ serviceId, num, isEntity }) => [serviceId, num, isEntity])).toEqual([
    [61, 1, false],
    [81, 3, true],
  ])
  expect(product.services[1].retailProData).toMatchObject({ name: '形象照-相框', num: 3 })
})

const category = handleNode({
  categoryId: 10,
  nodeType: 'category',
  name: '形象照',
  children: [
    {
      productId: 101,
      categoryId: 10,
      parentId: 10,
      nodeType: 'product',
      name: '商务',
      fullName: '形象照 - 商务',
      mainImg: 'business.png',
      price: { price: 299, frontendPrice: 299 },
      groupServices: [
        {
          groupServiceId: 6,
          name: '服务',
          services: [
            { serviceId: 61, productId: 101, name: '妆发', price: { price: 50 }, mainImg: 'hair.png' },
          ],
        },
      ],
    },
  ],
} as Parameters<typeof handleNode>[0])
const { productMap } = handleNodeMapOneNode(category)

it('names the chosen options without repeating the product', () => {
  const item = { productId: 101, num: 1, peopleNum: 1, services: [{ serviceId: 61, num: 1, peopleNum: 1 }] }
  const product = handleShopCartToReserveProduct(handleShopCartData(productMap[101], item))
  expect(product).toMatchObject({
    productName: '妆发',
    categoryName: '形象照-商务',
    categoryId: 10,
    img: 'hair.png',
    price: 349,
  })
})

it("offers only the stores of an employee's booking, nearest first", () => {
  const store = (id: number) => ({ id, name: `${id}`, type: 'blue', priceAreaId: 1 })
  const booking = staffReserveOrder(
    {
      storeCityId: 330100000,
      storeType: 'blue',
      storeId: 2,
      storeIds: [1, 2],
      productInfo: [{ productId: 101, num: 1, peopleNum: 1 }],
      onlyWorkDay: true,
      orderExtend: { activityId: 5 },
    } as Parameters<typeof staffReserveOrder>[0],
    productMap,
    [store(2), store(3), store(1)] as Parameters<typeof staffReserveOrder>[2],
  )
  expect(booking.storeList.map(({ storeId }) => storeId)).toEqual([2, 1])
  expect(booking).toMatchObject({
    storeId: 2,
    cityId: '330100000',
    onlyWorkDay: true,
    products: [{ productId: 101 }],
  })
})

it.each([
  ['the store of the shoot', undefined, 3, '330100000'],
  [
    'the store of the viewing',
    { noticeTime: '2026-12-30 00:00:00', appointmentInfo: { storeId: 4, storeCityId: 310100000 } },
    4,
    '310100000',
  ],
])('books an order at %s', (_, lookPhotoAppointment, storeId, cityId) => {
  const order = {
    id: 9,
    num: 'QH9',
    storeId: 3,
    storeType: 'blue' as const,
    storeCityId: 330100000,
    lookPhotoAppointment,
    productInfo: [{ id: 101, num: 1, peopleNum: 0, services: [{ id: 61, num: 1, peopleNum: 1 }] }],
  }
  expect(orderToReserveOrder(order)).toMatchObject({
    id: '9',
    orderNum: 'QH9',
    storeId,
    cityId,
    products: [{ productId: 101, peopleNum: 1, services: [{ serviceId: 61 }] }],
  })
})
