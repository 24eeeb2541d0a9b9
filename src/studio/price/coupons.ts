import { sumMoney } from '@/core/money'
import { reportError } from '@/core/reportError'
import { parseTime } from '@/core/time'
import { type Coupon, couponRuleDiscountCalc } from './engine'
import { normalizeItems, type PriceRequest } from './price'

/**
 * What each coupon that is valid now would take off the cart; those that take off nothing are left out. When
 * the cart cannot be priced, no coupon can be offered for it.
 */
export function couponCalc<C extends Coupon & { startUsage?: number; stopUsage: string }>(
  request: Pick<PriceRequest, 'items' | 'nodes' | 'store' | 'packageRules'> & {
    coupons?: readonly C[]
    now?: number
  },
): { discount: number; coupon: C }[] {
  const { items, nodes, coupons = [], store, packageRules, now = Date.now() } = request
  const valid = coupons.filter(
    ({ startUsage = 0, stopUsage }) => startUsage < now && now < parseTime(stopUsage).getTime(),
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
