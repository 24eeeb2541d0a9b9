import fc from 'fast-check'
import { expect, it } from 'vitest'
import { round2, sumMoney } from '@/core/money'
import type { Coupon, PriceRule } from './engine'
import { getAdjustPriceNo } from './adjustments'
import { couponCalc, filterCouponDate } from './coupons'
import { normalizeItems, plainPrice, priceCart, priceNodes } from './price'
import type { CartItem, CartService, GridDiscount, PackageRule, PriceRow } from './records'

const sku = (skuId: number, parentId: number, prices: PriceRow[]) => ({
  skuId,
  parentId,
  photoNum: 6,
  minPeopleNum: 1,
  prices,
  services: [
    { serviceId: 61, name: '妆发', type: 'service', prices: [{ from: 'area' as const, price: 50 }] },
    { serviceId: 81, name: '相框', type: 'retail', prices: [{ from: 'area' as const, price: 39.9 }] },
  ],
})
const skus = [
  sku(101, 1, [
    { from: 'area', price: 299, addPeoplePrice: 100 },
    { from: 'workday', price: 269, addPeoplePrice: 100 },
  ]),
  sku(201, 2, [{ from: 'area', price: 99.99 }]),
]
const nodes = priceNodes(skus, 'area')
const item = (id: number, more: Partial<CartItem> = {}): CartItem => ({
  uuid: `u${id}`,
  id,
  num: 1,
  peopleNum: 1,
  ...more,
})
const makeUp = { serviceId: 61, num: 1, peopleNum: 1 }
const frames = { serviceId: 81, type: 'retail', isEntity: true, num: 2, peopleNum: 1 }

const thirtyOff: PriceRule = { id: 1, name: '立减', decrease: 30 }
const tenPercent: PriceRule = { id: 2, name: '九折', percent: 10, spuIds: [1] }
const perPerson: PriceRule = { id: 3, name: '人头优惠', decrease: 20, metadata: { isHeaderDiscount: true } }

it.each<[string, CartItem[], PriceRule[], object]>([
  [
    'people, services and goods to the cent',
    [item(101, { peopleNum: 3, services: [makeUp, frames] }), item(201)],
    [],
    { originalPrice: 728.79, price: 728.79, retailProdPrice: 79.8 },
  ],
  [
    'a product with the better of two discounts',
    [item(101)],
    [tenPercent, thirtyOff],
    { price: 269, discountRules: [1] },
  ],
  [
    'a product with a discount and another without',
    [item(101), item(201)],
    [{ ...thirtyOff, spuIds: [2] }],
    { price: 368.99 },
  ],
  [
    'a product with a discount and another one per person',
    [item(101, { peopleNum: 2 })],
    [thirtyOff, perPerson],
    { price: 329, ruleDiscount: 30, addDiscount: 40, totalDiscount: 70, discountDes: ['立减', '人头优惠'] },
  ],
  [
    'a discount above the price as 0',
    [item(201)],
    [{ id: 4, decrease: 500 }],
    { price: 0, totalDiscount: 99.99 },
  ],
  [
    'goods without discounts',
    [item(201, { services: [frames] })],
    [{ id: 5, percent: 100 }],
    { price: 79.8, retailProdPrice: 79.8 },
  ],
  [
    'a negative amount without a discount',
    [item(101, { peopleNum: -2 })],
    [thirtyOff],
    { price: -1, ruleDiscount: 0 },
  ],
  [
    'a product on a weekend without weekday discounts',
    [item(101)],
    [{ ...thirtyOff, workdaysOnly: true }],
    { price: 299 },
  ],
])('prices %s', (_name, items, rules, expected) => {
  expect(priceCart({ items, nodes, rules })).toMatchObject(expected)
})

it.each([55, '55'])('applies the discount of package %j once, and no other discount', id => {
  const rule: PackageRule = {
    id: id as number,
    package_id: 5,
    rule: { pipe: [{ name: 'DecreaseApply', payload: { decrease: 60 } }] },
  }
  const items = [item(101, { packageId: 5, subPackageId: 55 }), item(201, { packageId: 5, subPackageId: 55 })]
  expect(priceCart({ items, nodes, rules: [thirtyOff], packageRules: [rule] })).toMatchObject({
    price: 338.99,
    packageDiscount: 60,
    ruleDiscount: 0,
    packageRulesList: [{ id: 55, packageId: 5, discount: 60, applyUid: ['u101', 'u201'] }],
  })
})

const later = '2999-01-01 00:00:00'
const coupon = (id: string, type: string, discount: number, more: Partial<Coupon> = {}) => ({
  id,
  type,
  discount,
  stopUsage: later,
  ...more,
})
const fifty = coupon('50', 'decrease_coupon', 50)
const half = coupon('half', 'discount_coupon', 5, { maxDiscountMoney: 80 })
const card = coupon('p_1', 'product_coupon', 0, { detail: { limit: { categoryIdArr: [2] } } })
const forAnother = coupon('other', 'decrease_coupon', 200, { detail: { limit: { productIdArr: [999] } } })

it('uses the coupon with the highest discount, within its limits', () => {
  const items = [item(101, { services: [makeUp] }), item(201)]
  const price = (coupons: Coupon[]) => priceCart({ items, nodes, coupons })
  expect(price([fifty, half, card, forAnother])).toMatchObject({
    couponId: 'p_1',
    couponDiscount: 99.99,
    useCouponProdUids: ['u201'],
  })
  expect(price([fifty, half])).toMatchObject({ couponId: 'half', couponDiscount: 80, price: 368.99 })
  expect(price([coupon('no rate', 'discount_coupon', 0)])).toMatchObject({
    couponId: null,
    couponDiscount: 0,
  })
  expect(price([forAnother])).toMatchObject({ couponId: null, couponDiscount: 0 })
  expect(priceCart({ items, nodes, coupon: fifty })).toMatchObject({ couponId: '50', couponDiscount: 50 })
})

it.each<[string, Coupon['detail'], number]>([
  ['for this store', { limit: { storeIdArr: ['7'] } }, 399],
  ['for another store', { limit: { storeIdArr: ['8'] } }, 0],
  ['for up to two people', { limit: { maxPeople: 2 } }, 399],
  ['for one person', { limit: { maxPeople: 1 } }, 0],
  ['that also covers services', { includeAddtionNode: true }, 449],
])('a coupon %s takes off what its conditions allow', (_name, detail, discount) => {
  const items = [item(101, { peopleNum: 2, services: [makeUp] })]
  const coupons = [coupon('high', 'decrease_coupon', 1000, { detail })]
  expect(priceCart({ items, nodes, coupons, store: { id: 7 } })?.couponDiscount).toBe(discount)
})

it.each([
  ['2026-05-01 15:00', undefined, [12]],
  ['2026-05-02 15:00', undefined, [12, 13]],
  ['2026-05-02 15:00', '12', [12]],
  ['2026-05-03', undefined, [13]],
])('on %s and with the id %s, these coupons are valid: %j', (date, couponId, kept) => {
  const coupons = [
    { id: 12, start_usage: '2026-05-01 00:00:00', stop_usage: '2026-05-02 00:00:00' },
    { id: 13, start_usage: '2026-05-01 09:00:00', stop_usage: '2026-05-31 23:59:59' },
  ]
  expect(filterCouponDate(coupons, date, couponId).map(({ id }) => id)).toEqual(kept)
})

it('offers only coupons that are valid now and lower the price', () => {
  const ended = { ...fifty, id: 'ended', stopUsage: '2020-01-01 00:00:00' }
  const offered = couponCalc({ items: [item(101)], nodes, coupons: [ended, fifty, card, half] })
  expect(offered.map(({ coupon, discount }) => [coupon.id, discount])).toEqual([
    ['50', 50],
    ['half', 80],
  ])
})

it.each<[GridDiscount | undefined, number, number]>([
  [undefined, 3, 120],
  [{ type: 'reduction', discount: { 9: 80, 12: 70 } }, 2, 80],
  [{ type: 'reduction', discount: { 9: 80, 12: 70 } }, 3, 96],
  [{ type: 'reduction', discount: { 9: 80, 12: 70 } }, 6, 168],
  [{ type: 'stairs', discount: { 9: 10, 12: 20 } }, 6, 210],
])('with the discount %j, %i extra photos of two people cost %i', (gonggePrice, count, expected) => {
  const jxjyPrice = { now: 30, addPeople: 10, minPeople: 1 }
  const nodes = priceNodes([sku(101, 1, [{ from: 'area', price: 0, jxjyPrice, gonggePrice }])])
  expect(plainPrice({ items: [item(101, { peopleNum: 2, jxjyNum: [count] })], nodes })).toBe(expected)
})

it('throws when a price is missing', () => {
  expect(() => priceCart({ items: [item(123)], nodes })).toThrow('计算价格失败：缺少产品123信息')
  const blank = priceNodes([sku(101, 1, [{ from: 'area' } as PriceRow])])
  expect(() => priceCart({ items: [item(101)], nodes: blank })).toThrow('缺少产品101信息')
})

it('uses the price for the kind of day, or the closest one', () => {
  const from = (source?: 'workday' | 'holiday') =>
    [61, 81, 101, 201].map(id => priceNodes(skus, source)[id].price?.from)
  expect(from('workday')).toEqual(['area', 'area', 'workday', 'area'])
  expect(from('holiday')).toEqual(['area', 'area', 'area', 'area'])
  const baseFirst = sku(101, 1, [
    { from: 'base', price: 1 },
    { from: 'holiday', price: 2 },
  ])
  expect(priceNodes([baseFirst])[101].price?.from).toBe('holiday')
})

it.each([
  [true, { workdayPriceAdjustNo: 'W', priceAreaPriceAdjustNo: 'A' }, 'W', 269],
  [true, { priceAreaPriceAdjustNo: 'A' }, 'A', 299],
  [false, { workdayPriceAdjustNo: 'W' }, null, 299],
])('books the price of the day (workday: %s, numbers %j)', (isWorkday, numbers, priceNo, price) => {
  const [workday, area] = [skus[0].prices[1], skus[0].prices[0]]
  const result = getAdjustPriceNo({
    payload: { id: 101, ...numbers },
    isWorkday,
    nodes,
    priceAdjustMap: { 101: { workday, area } },
  })
  expect(result.priceNo).toBe(priceNo)
  expect(result.nodes[101].price?.price).toBe(price)
})

it('prepares services for an engine that finds prices by id, and has none for extra photos', () => {
  const { nodes: ofDay } = getAdjustPriceNo({
    payload: { id: 61, workdayPriceAdjustNo: 'W' },
    isWorkday: true,
    nodes,
    priceAdjustMap: { '101/61': { workday: { price: 40 } } },
    serviceOf: 101,
  })
  expect([ofDay[61], ofDay['101/61']]).toMatchObject([{ price: { price: 40 } }, { price: { price: 40 } }])
  const photos = { serviceId: 501, type: 'jxjy', num: 3, peopleNum: 1 }
  expect(normalizeItems([item(101, { services: [makeUp, photos] })])[0].services).toMatchObject([makeUp])
})

it('prices goods per piece, not per person', () => {
  const frame = {
    serviceId: 81,
    type: 'retail',
    prices: [{ from: 'area' as const, price: 40, addPeoplePrice: 40 }],
  }
  const nodes = priceNodes([{ ...skus[1], services: [frame] }])
  const items = [item(201, { peopleNum: 3, services: [{ ...frames, peopleNum: 3 }] })]
  expect(priceCart({ items, nodes })?.retailProdPrice).toBe(80)
})

const yuan = (max: number) => fc.integer({ min: 0, max: max * 100 }).map(cents => cents / 100)
const anySku = fc.record({ price: fc.oneof(yuan(600), fc.constant(199)), service: yuan(90), photo: yuan(50) })
const anyItem = fc.record({
  id: fc.integer({ min: 1, max: 3 }),
  peopleNum: fc.integer({ min: 1, max: 3 }),
  subjectJxjyNum: fc.integer({ min: 0, max: 5 }),
  subPackageId: fc.constantFrom(undefined, 55),
  services: fc.subarray<CartService>([makeUp, frames]),
})
const anyCart = fc.record({
  prices: fc.tuple(anySku, anySku, anySku),
  chosen: fc.array(anyItem, { minLength: 1, maxLength: 5 }),
  rules: fc.subarray([thirtyOff, tenPercent, perPerson]),
  coupons: fc.subarray([
    { ...fifty, discount: 250, detail: { limit: { categoryIdArr: [1] } } },
    coupon('rate', 'discount_coupon', 8.5, { detail: { limit: { maxPeople: 2 } } }),
    card,
  ]),
  decrease: yuan(300),
})

it('prices any cart in whole cents that add up, regardless of the order of its items', () => {
  const holds = fc.property(anyCart, ({ prices, chosen, rules, coupons, decrease }) => {
    const gonggePrice: GridDiscount = { type: 'reduction', discount: { 9: 85 } }
    const records = prices.map(({ price, service, photo }, index) => {
      const record = sku(index + 1, index + 1, [
        { from: 'area', price, addPeoplePrice: 33.33, jxjyPrice: photo, gonggePrice },
      ])
      record.services[0].prices[0].price = service
      return record
    })
    const items = chosen.map((more, index) => item(more.id, { ...more, uuid: `u${index}` }))
    const packageRules = [{ id: 55, rule: { pipe: [{ name: 'DecreaseApply', payload: { decrease } }] } }]
    const cart = { items, nodes: priceNodes(records), rules, coupons, packageRules }
    const turned = { ...cart, items: [...items].reverse(), nodes: priceNodes([...records].reverse()) }

    const result = priceCart(cart)!
    const { price, ruleDiscount, addDiscount, packageDiscount, couponDiscount, originalPrice } = result
    const parts = [price, ruleDiscount, addDiscount, packageDiscount, couponDiscount]
    const offered = couponCalc(cart).map(({ discount }) => discount)
    for (const amount of [...parts, ...offered]) expect(amount).toBe(Math.abs(round2(amount)))
    expect(sumMoney(...parts)).toBe(originalPrice)
    expect(plainPrice(cart)).toBe(originalPrice)
    expect(priceCart(turned)).toMatchObject({ price, originalPrice, couponDiscount })

    const members = items.filter(({ subPackageId }) => subPackageId)
    const full = priceCart({ ...cart, items: members })
    expect(packageDiscount).toBe(
      full ? Math.min(decrease, round2(full.originalPrice - full.retailProdPrice)) : 0,
    )
  })
  fc.assert(holds, { seed: 1226, numRuns: 1000 })
}, 30_000)
