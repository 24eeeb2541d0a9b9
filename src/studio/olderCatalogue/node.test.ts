/*
 * Exercises the conversion of catalogue replies into nodes, and the naming and pricing of a cart
 * item built on such a node. Small builders make product and category replies, and the tests
 * override the fields they depend on. The cart test runs the whole path: reply, node, product map,
 * then name and price with the chosen options.
 */
import { expect, it } from 'vitest'
import { handleNode, handleNodeMapOneNode, handleShopCartData, type NodeReply } from './'

const product = (productId: number, more: Partial<NodeReply> = {}): NodeReply => ({
  productId,
  categoryId: 10,
  nodeType: 'product',
  name: `产品${productId}`,
  sort: productId,
  miniPeopleNum: 1,
  photoNum: 6,
  price: { price: 300, frontendPrice: 300, frontendOriginalPrice: 350 },
  ...more,
})
const category = (...children: NodeReply[]): NodeReply => ({
  categoryId: 10,
  nodeType: 'category',
  name: '形象照',
  frontendPrice: 199,
  children,
})

it('gives a category the price of its cheapest product', () => {
  const cheap = product(2, { price: { price: 200, frontendPrice: 200, frontendOriginalPrice: 260 } })
  const gift = product(3, { isEntity: true, price: { price: 10, frontendPrice: 10 } })
  const node = handleNode(category(product(1), cheap, gift))
  // The gift at 10 stays among the children, in descending order of sort, but as goods it does not
  // set the category's price.
  expect(node?.childrenIds).toEqual([3, 2, 1])
  expect(node?.price).toMatchObject({ price: 200, originalPrice: 260, frontPrice: 199 })
})

it('leaves out categories that only contain goods', () => {
  // A category of goods alone gets no price, and children without a price are dropped.
  const gifts = { ...category(product(3, { isEntity: true })), categoryId: 11 }
  expect(handleNode(category(gifts, product(1)))?.childrenIds).toEqual([1])
})

const grid = product(1, {
  fullName: '形象照 - 商务 - 半身',
  needBuyJxjy: true,
  gonggeServices: {
    name: '宫格',
    gonggePriceType: 'reduction',
    services: [{ key: '9', name: '九宫格', now: 120, addPeople: 0, jxjyNum: 3, maxPeople: 4, minPeople: 1 }],
  },
  gonggeDiscount: [
    { key: 9, discount: 80 },
    { key: 12, discount: 70 },
  ],
  price: { price: 300, frontendPrice: 300, jxjyPrice: { now: 50, minPeople: 1 } },
})

it('includes the smallest print in the starting price when one is obligatory', () => {
  const node = handleNode(grid)
  // Just the first hyphen loses its surrounding spaces.
  expect(node?.fullName).toBe('形象照-商务 - 半身')
  // The smallest discount step is 9 photos and 6 are included, so 3 extra photos at 50 with 80
  // percent add 120 to 300.
  expect(node?.price?.calcMinPrice).toBe(300 + 3 * 50 * 0.8)
})

it('adds the chosen options to the name and price of a product in the cart', () => {
  const hair = { serviceId: 61, name: '妆发', price: { price: 80 } }
  const reply = { ...grid, groupServices: [{ groupServiceId: 6, name: '服务', services: [hair] }] }
  const { productMap } = handleNodeMapOneNode(handleNode(category(reply)))
  const item = {
    productId: 1,
    num: 1,
    peopleNum: 1,
    jxjyNum: [3],
    services: [{ serviceId: 61, num: 1, peopleNum: 1 }],
  }
  expect(handleShopCartData(productMap[1], item)).toMatchObject({
    productNote: '产品1-妆发-九宫格',
    calcPrice: 300 + 120 + 80,
  })
  expect(handleShopCartData(productMap[1], { ...item, hidden: true }).calcPrice).toBeUndefined()
})
