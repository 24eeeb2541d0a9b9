import { parseTime } from '@/core/time'
import type { PriceRule } from '../price/engine'

/** A time-limited rule; what it takes off is the price engine's business. */
export interface DiscountRule extends PriceRule {
  discountRuleId: number
  discountStartTime: string
  discountEndTime: string
}

export const isInEffect = (rule: DiscountRule, now: number) =>
  parseTime(rule.discountStartTime).getTime() < now && now < parseTime(rule.discountEndTime).getTime()
