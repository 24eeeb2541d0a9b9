import { orderBy, uniqBy } from 'es-toolkit'
import { defineStore } from 'pinia'
import { now } from '@/core/time'
import { couponCalc } from '../price/coupons'
import { getAllPreferentialAndProductApi } from './api'
import { type CouponRecord, isUsable } from './records'

/** What a coupon could make cheaper: a cart or a booking, as the price calculation takes it. */
export type Purchase = Pick<Parameters<typeof couponCalc>[0], 'items' | 'nodes' | 'store' | 'packageRules'>

export const useCoupons = defineStore('coupon', {
  state: () => ({
    /** Everything in the customer's wallet; null until it has been loaded. */
    allCoupon: null as { coupon: CouponRecord[]; productCard: CouponRecord[] } | null,

    /** What the coupon selector finds coupons for; several bookings stand side by side. */
    purchases: [] as Purchase[],
    /** Coupons that the other bookings of a checkout hold. */
    choosedCouponIds: [] as string[],
    /** The coupon chosen for each booking; an empty text where the customer wants none. */
    curChooseOrderWithCoupon: {} as Record<string, string>,
  }),
  userFields: ['allCoupon', 'purchases', 'choosedCouponIds', 'curChooseOrderWithCoupon'],

  getters: {
    records: ({ allCoupon }) => [...(allCoupon?.coupon ?? []), ...(allCoupon?.productCard ?? [])],
    hasCoupon(): boolean {
      return this.records.length > 0
    },
  },

  actions: {
    async getAllCoupon() {
      return (this.allCoupon = await getAllPreferentialAndProductApi())
    },

    // coupons come and go with the clock

    /** What can lower a price now. */
    canUseCouponList() {
      return this.records.filter(record => isUsable(record, now()))
    },
    /** What lowers the price of the purchases at hand, the best first. */
    validCoupons() {
      const coupons = this.canUseCouponList()
      const offers = this.purchases.flatMap(purchase => couponCalc({ ...purchase, coupons }))
      const best = uniqBy(orderBy(offers, ['discount'], ['desc']), ({ coupon }) => coupon.id)
      const ofKind = (isCard: boolean) =>
        best.filter(({ coupon }) => coupon.productCoupon === isCard).map(({ coupon }) => coupon)
      return { coupon: ofKind(false), productCard: ofKind(true) }
    },
  },
})
