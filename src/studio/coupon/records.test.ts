import { expect, it } from 'vitest'
import { beijingMoment } from '@/core/time'
import { type CouponReply, isStaffCoupon, isUsable, toCoupon } from './records'

const NOW = beijingMoment('2026-12-26 10:00')
const reply = (fields: Partial<CouponReply> = {}): CouponReply => ({
  couponId: 7,
  templateId: 1,
  status: 'unused',
  stopUsage: '2027-01-31 23:59:59',
  bindAt: '2026-12-01 00:00:00',
  applyIn: 'zeva',
  template: { name: '立减券', type: 'decrease_coupon', limit: {} },
  ...fields,
})

it.each([
  ['2027-01-31 23:59:59', 'unused', 'unused', '2027.01.31', false, true],
  ['2026-12-28 11:00:00', 'unused', 'unused', '2026.12.28', true, true],
  ['2076-12-25 00:00:00', 'unused', 'unused', '长期有效', false, true],
  ['2026-12-25 23:59:59', 'unused', 'expired', '2026.12.25', false, false],
  ['2026-12-25 23:59:59', 'used', 'used', '2026.12.25', false, false],
  ['2027-01-31 23:59:59', 'activated', 'activated', '2027.01.31', false, false],
] as const)(
  'a coupon valid until %s with the status %s is %s',
  (stopUsage, status, state, text, warning, usable) => {
    const coupon = toCoupon(reply({ stopUsage, status }), NOW)!
    expect(coupon).toMatchObject({ state, stopUsageText: text, warning })
    expect(isUsable(coupon, NOW)).toBe(usable)
  },
)

it('counts a started day as a whole one', () => {
  expect(toCoupon(reply({ stopUsage: '2026-12-28 11:00:00' }), NOW)!.warningText).toBe('剩3天')
})

it('is not usable before its first day', () => {
  expect(isUsable(toCoupon(reply({ startUsage: '2026-12-27 00:00:00' }), NOW)!, NOW)).toBe(false)
})

it('gives a product card and a coupon with the same number different ids', () => {
  const card = toCoupon(reply({ couponId: undefined, productCardId: 7 }), NOW)
  expect(card).toMatchObject({ id: 'p_7', realId: '7', type: 'product_coupon' })
  expect(toCoupon(reply({ productCardId: 0 }), NOW)).toMatchObject({ id: '7', type: 'decrease_coupon' })
})

it("knows employees' coupons by their template, which a product card can share by number", () => {
  const isStaffs = (ids: Partial<CouponReply>) =>
    isStaffCoupon(toCoupon(reply({ ...ids, templateId: 1384 }), NOW)!)
  expect([isStaffs({}), isStaffs({ productCardId: 7 })]).toEqual([true, false])
})

it('ignores a coupon without limits', () => {
  expect(toCoupon(reply({ template: { name: '立减券', type: 'decrease_coupon' } }), NOW)).toBeUndefined()
})
