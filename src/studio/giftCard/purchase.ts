import { round2 } from '@/core/money'

export const MAX_COUNT = 50
const MAX_TOTAL = 50_000
/** The law requires the buyer's name from this total on. */
const NAMED_TOTAL = 10_000

export interface BuyerInfo {
  userName?: string
  userIdentity?: string
  userPhone?: string
  compName?: string
  compCode?: string
  compAddress?: string
}

export const isComplete = ({ userName, userIdentity, userPhone }: BuyerInfo) =>
  !!(userName && userIdentity && userPhone)

interface FaceValueRange {
  minCustomizeAmount: number
  maxCustomizeAmount: number
}

export const rangeText = (range: FaceValueRange) =>
  `仅限充值${range.minCustomizeAmount}-${range.maxCustomizeAmount}范围内的整数`

export interface Purchase {
  /** The value of one card; 0 until chosen. */
  price: number
  count: number
  agreeProtocol: boolean
}

export const totalOf = ({ price, count }: Purchase) => round2(price * count)

/** Returns the first error, or whether the buyer must give their name. */
export function checkPurchase(
  purchase: Purchase,
  range: FaceValueRange,
): { refusal?: string; needsBuyer?: boolean } {
  const { price, count, agreeProtocol } = purchase
  const total = totalOf(purchase)
  if (!total) return { refusal: '请选择面额' }
  if (price < range.minCustomizeAmount || price > range.maxCustomizeAmount)
    return { refusal: rangeText(range) }
  if (count > MAX_COUNT) return { refusal: `购买数量不能超过${MAX_COUNT}张` }
  if (total > MAX_TOTAL) return { refusal: `单笔金额不能超过${MAX_TOTAL}元` }
  if (!agreeProtocol) return { refusal: '请阅读并同意礼品卡使用章程' }
  return { needsBuyer: total >= NAMED_TOTAL }
}
