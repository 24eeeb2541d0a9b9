import { orderBy, uniqBy } from 'es-toolkit'
import { defineStore } from 'pinia'
import { now } from '@/core/time'
import { couponCalc } from '../price/coupons'
import { getAllPreferentialAndProductApi } from './api'
import { type CouponRecord, isUsable } from './records'

/** A cart or booking that coupons are calculated for. */
export type Purchase = Pick<Parameters<typeof couponCalc>[0], 'items' | 'nodes' | 'store' | 'packageRules'>

export const useCoupons = defineStore('coupon', {
  state: () => ({
    /** The customer's wallet; null until loaded. */
    allCoupon: null as { coupon: CouponRecord[]; productCard: CouponRecord[] } | null,

    /** The purchases of the coupon selector, one per booking. */
    purchases: [] as Purchase[],
    /** Coupons selected for other bookings of the same checkout. */
    choosedCouponIds: [] as string[],
    /** The selected coupon by booking. Empty when the customer wants none. */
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

    // functions, because the result depends on the time

    canUseCouponList() {
      return this.records.filter(record => isUsable(record, now()))
    },
    /** Coupons that lower the price of the purchases, best first. */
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
