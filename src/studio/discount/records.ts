import { beijingMoment } from '@/core/time'
import type { PriceRule } from '../price/engine'

interface Term {
  discountStartTime?: string
  discountEndTime?: string
}

/** A time-limited discount rule for the price engine. */
export interface DiscountRule extends PriceRule, Term {
  /** The id in the rules of a city. */
  discountRuleId?: number
}

/** False when a time is missing. */
export const isInEffect = ({ discountStartTime: start, discountEndTime: end }: Term, now: number) =>
  !!start && !!end && beijingMoment(start) < now && now < beijingMoment(end)
