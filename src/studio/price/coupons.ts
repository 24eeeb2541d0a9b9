import { sumMoney } from '@/core/money'
import { reportError } from '@/core/reportError'
import { beijingMoment, now, today } from '@/core/time'
import { type Coupon, couponRuleDiscountCalc } from './engine'
import { normalizeItems, type PriceRequest } from './price'

/**
 * Filters the coupons that are valid on a day. `couponId` selects one of them.
 * @unused
 */
export function filterCouponDate<C extends { id: string | number; start_usage: string; stop_usage: string }>(
  coupons: readonly C[],
  date?: string,
  couponId?: string | number,
) {
  const day = beijingMoment(date?.slice(0, 10) ?? today())
  return coupons.filter(
    ({ id, start_usage, stop_usage }) =>
      beijingMoment(start_usage) <= day &&
      day <= beijingMoment(stop_usage) &&
      (!couponId || Number(id) === Number(couponId)),
  )
}

/**
 * Calculates the discount of each valid coupon. Coupons without effect are left out. The list is empty when
 * the cart cannot be priced.
 */
export function couponCalc<C extends Coupon & { startUsage?: number; stopUsage: string }>(
  request: Pick<PriceRequest, 'items' | 'nodes' | 'store' | 'packageRules'> & {
    coupons?: readonly C[]
    now?: number
  },
): { discount: number; coupon: C }[] {
  const { items, nodes, coupons = [], store, packageRules, now: moment = now() } = request
  const valid = coupons.filter(
    ({ startUsage = 0, stopUsage }) => startUsage < moment && moment < beijingMoment(stopUsage),
  )
  try {
    const calculator = couponRuleDiscountCalc({
      shopCartInfo: normalizeItems(items).filter(item => !item.isEntity),
      nodeMap: nodes,
      storeInfo: store,
      packageRules,
      isPermanentPackage: true,
    })
    return valid
      .map(coupon => ({
        coupon,
        discount: sumMoney(
          ...calculator.calculate(coupon).matchedProduct.map(product => product.canSubPrice),
        ),
      }))
      .filter(({ discount }) => discount > 0)
  } catch (failure) {
    reportError(failure)
    return []
  }
}
