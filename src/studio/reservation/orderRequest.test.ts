import { expect, it } from 'vitest'
import { handleReserveOrderToOrderReq, type OrderDiscount, type PricedReserveOrder } from './orderRequest'
import { newReserveOrder, type ReserveProduct } from './records'

const product = (fields: Partial<ReserveProduct>): ReserveProduct => ({
  productId: 101,
  num: 1,
  peopleNum: 2,
  services: [],
  ...fields,
})
const booking = (
  products: ReserveProduct[],
  fields: Partial<PricedReserveOrder> = {},
): PricedReserveOrder => ({
  ...newReserveOrder({ cityId: '1', storeType: 'blue', products }),
  priceObj: { money: 300, retailProdPrice: 100 } as OrderDiscount,
  ...fields,
})

it.each([
  [300, 200, 100],
  [150, 150, 0],
  [250.1, 200, 50.1],
  [0, 0, 0],
])('of %d yuan on gift cards, %d pay for the shoot and %d for goods', (giftCard, shooting, retail) => {
  const order = handleReserveOrderToOrderReq(booking([], { giftCardMoney: giftCard }), {}, true)
  expect(order).toMatchObject({ giftCardMoney: shooting, retailGiftCardMoney: retail })
})

it('sends the price numbers of the day, or else the number of retouched photos', () => {
  const products = [product({ shopCartId: 5, skuAdjustPriceNo: 'W1', jxjyNum: { 2: 3 } })]
  const [numbered] = handleReserveOrderToOrderReq(booking(products), {}, true).products
  const [counted] = handleReserveOrderToOrderReq(booking(products), {}, false).products
  expect(numbered).toMatchObject({ uniqueId: 5, skuAdjustPriceNo: 'W1' })
  expect(numbered).not.toHaveProperty('jxjy')
  expect(counted).toMatchObject({ jxjy: [{ jxjyNum: 3, peopleNum: 2 }] })
  expect(counted).not.toHaveProperty('skuAdjustPriceNo')
})

it('sends the extra photos of the older catalogue together with price numbers', () => {
  const services = [{ serviceId: 7, type: 'jxjy', num: { 2: 8 }, peopleNum: 2 }]
  const products = [product({ jxjyNum: [8] }), product({ jxjyNum: [8], services })]
  const [older, current] = handleReserveOrderToOrderReq(booking(products), {}, true).products
  expect(older.jxjy).toEqual([{ jxjyNum: 8, peopleNum: 2 }])
  expect(current).not.toHaveProperty('jxjy')
})

it('orders goods once per chosen variant', () => {
  const service = (serviceId: number) => ({ serviceId, num: 1, peopleNum: 1 })
  const order = handleReserveOrderToOrderReq(
    booking([
      product({}),
      product({ isEntity: true, productId: 80, categoryId: 8 }),
      product({ isEntity: true, services: [service(81), service(82)] }),
    ]),
    { 81: { retailProductId: 9 } },
    true,
  )
  expect(order.products).toHaveLength(1)
  expect(order.retailProduct.map(({ skuId, retailProductId }) => [skuId, retailProductId])).toEqual([
    [80, 8],
    [81, 9],
    [82, undefined],
  ])
})
