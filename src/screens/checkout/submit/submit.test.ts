import { expect, test } from 'vitest'
import { type CouponRecord, type CouponType, toCoupon } from '@/studio/coupon/records'
import { priceNodes } from '@/studio/price/price'
import { newReserveOrder, type ReserveOrder } from '@/studio/reservation/records'
import { newShooter } from '@/studio/reservation/shooter'
import { spreadGiftCard } from './giftCard'
import { type CreatedOrders, orderOf, toPending } from './pendingOrders'
import { priceBookings, wastedCoupon } from './pricing'
import { missingOf } from './shooter'

const nodesAt = (price: number) =>
  priceNodes([{ skuId: 1, prices: [{ from: 'area', price, addPeoplePrice: 50 }] }])
const RULES = { nodes: nodesAt(100), retailNodes: {}, rules: [], packageRules: [] }

const line = (peopleNum = 1) => ({ productId: 1, num: 1, peopleNum, services: [], shopCartId: peopleNum })
const booking = (id: string, more: Partial<ReserveOrder> = {}) =>
  newReserveOrder({ id, cityId: '1', storeType: 'blue', products: [line()], ...more })

const coupon = (id: number, discount: number, type: CouponType = 'decrease_coupon'): CouponRecord =>
  toCoupon(
    {
      [type === 'product_coupon' ? 'productCardId' : 'couponId']: id,
      templateId: 1,
      status: 'unused',
      discount,
      stopUsage: '2999-01-01',
      bindAt: '',
      applyIn: 'zeva',
      template: { name: '', type, limit: {} },
    },
    0,
  )!

test.each([
  ['the first booking gets the best one, the second the next best', {}, [70, 90]],
  ['the first booking does not get the one selected for the second', { b: '30' }, [90, 70]],
  ['the second booking gets the best one when the first has selected another', { a: '10' }, [90, 70]],
  ['the customer selects none for the first booking', { a: '' }, [100, 70]],
  ['a selected coupon that no longer exists is not replaced', { a: '99' }, [100, 70]],
  ['a coupon is only used once', { a: '30', b: '30' }, [70, 100]],
  ['a selection for a booking that is not ordered now is ignored', { c: '30' }, [70, 90]],
])('coupons: %s', (_, choices, money) => {
  const priced = priceBookings([booking('a'), booking('b')], [coupon(10, 10), coupon(30, 30)], choices, RULES)
  expect(priced.map(({ priceObj }) => priceObj.money)).toEqual(money)
  expect(priced.every(({ hasUsefulCoupon }) => hasUsefulCoupon)).toBe(true)
})

test('a booking has the prices of its day, and each product has a separate price', () => {
  const [priced] = priceBookings(
    [booking('a', { nodes: nodesAt(80), products: [line(1), line(2)] })],
    [coupon(7, 0, 'product_coupon')],
    {},
    RULES,
  )
  expect(priced.products).toMatchObject([
    { price: 80, useCoupon: false },
    { price: 130, useCoupon: true },
  ])
  expect(priced.priceObj).toMatchObject({
    couponId: 0,
    productCardId: 7,
    productCardDeductionMoney: 130,
    money: 80,
  })
})

test('throws when a price is missing, and finds a coupon that is worth more than the price', () => {
  expect(() => priceBookings([booking('a', { nodes: {} })], [], {}, RULES)).toThrow()
  const wasted = (discount: number) =>
    wastedCoupon(priceBookings([booking('a')], [coupon(1, discount)], {}, RULES))?.id
  expect([wasted(100), wasted(101)]).toEqual([undefined, '1'])
})

// a negative price marks a booking with a special coupon
test.each([
  [[150], 100, 0, { available: 100, unavailable: 0, shares: [100] }],
  [[0.1, 0.2, 5], 0.3, 0, { available: 0.3, unavailable: 0, shares: [0.1, 0.2, 0] }],
  [[-400], 500, 300, { available: 200, unavailable: 300, shares: [200] }],
  [[-400, 200], 500, 300, { available: 400, unavailable: 100, shares: [200, 200] }],
  [[-400, 350], 500, 300, { available: 500, unavailable: 0, shares: [150, 350] }],
])(
  'gift cards for %j: %d, of which %d corporate',
  (prices, giftCardMoney, corporateGiftCardMoney, spread) => {
    const priced = prices.map(price => ({ isSpecialCoupon: price < 0, priceObj: { money: Math.abs(price) } }))
    expect(spreadGiftCard(priced, { giftCardMoney, corporateGiftCardMoney })).toEqual(spread)
  },
)

test.each([
  [{ userName: ' ', userBirth: '' }, false, '请输入您的姓名'],
  [{ userBirth: '', userSex: '' }, false, '请选择您的生日'],
  [{ userSex: '' }, true, '请选择您的性别'],
  [{ isNotSelf: true }, false, '请输入拍摄人的手机号'],
  [{ isNotSelf: true, contactPhone: '12345' }, false, '请输入正确的手机号'],
  [{ contactPhone: '12345' }, false, undefined],
  [{}, true, '请选择您的孕周'],
  [{ pregnancyWeek: '12周' }, true, undefined],
])('a shooter with %j', (fields, isPregnancyShoot, missing) => {
  const shooter = { ...newShooter(), userName: '小满', userBirth: '1996-05-21', userSex: 'female', ...fields }
  expect(missingOf(shooter, isPregnancyShoot)).toBe(missing)
})

test.each<[string, Partial<ReserveOrder>, object, boolean, object?]>([
  ['booked anew for the same time', {}, { shopCartId: 7 }, true],
  ['whose time was changed', { reserveTime: '2027-01-02 15:00' }, {}, true],
  ['booked anew for another time', { reserveTime: '2027-01-02 15:00' }, { shopCartId: 7 }, false],
  ['that is now part of a package', {}, { shopCartId: 7, subPackageId: 3 }, false],
  ['whose style was changed in the cart', {}, { productId: 2 }, false],
  [
    'that replaces another one of its package',
    {},
    { productId: 2, shopCartId: 7 },
    true,
    { subPackageId: 3 },
  ],
])('a product %s is recognised as ordered or not', (_, change, productChange, isOrdered, productBefore) => {
  const products = [{ ...line(), ...productBefore }]
  const before = booking('a', { storeId: 101, reserveTime: '2027-01-02 14:00:00', products })
  const { visits, ...pending } = toPending([before])
  const order = {} as CreatedOrders['visits'][number]['order']
  const created = { ...pending, visits: visits.map(visit => ({ ...visit, order })) }
  const after = { ...before, ...change }
  expect(!!orderOf(after, { ...before.products[0], ...productChange }, created)).toBe(isOrdered)
})
