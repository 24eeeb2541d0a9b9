import { parseTime } from '@/core/time'

/** A time-limited rule; what else it carries is the price engine's business. */
export interface DiscountRule {
  id?: number
  discountRuleId: number
  discountStartTime: string
  discountEndTime: string
  [field: string]: unknown
}

export const isInEffect = (rule: DiscountRule, now: number) =>
  parseTime(rule.discountStartTime).getTime() < now && now < parseTime(rule.discountEndTime).getTime()
