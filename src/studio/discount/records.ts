import { beijingMoment } from '@/core/time'
import type { PriceRule } from '../price/engine'

interface Term {
  discountStartTime?: string
  discountEndTime?: string
}

/** A time-limited rule; what it takes off is the price engine's business. */
export interface DiscountRule extends PriceRule, Term {
  discountRuleId: number
}

/** A rule that lacks one of its times is never in effect. */
export const isInEffect = ({ discountStartTime: start, discountEndTime: end }: Term, now: number) =>
  !!start && !!end && beijingMoment(start) < now && now < beijingMoment(end)
