import type { Amount } from '@/core/replies'

/** What a company has ordered for its people. It goes back as it came when it is claimed, nulls included. */
export interface CompanyBenefit {
  /** "coupon", "product_card", "gift_card", or "ds_repair" for a retouching voucher that goes with one. */
  type: string
  create_log_id?: number | null
  /** Ties retouching vouchers to their benefit. */
  bindId?: number | null
  /** The `create_log_id` of the benefit whose place it takes in a choice, unless that one is to `still_remain`. */
  hidden?: number | null
  still_remain?: boolean | null
  name: string
  /** Reads before "立减券". */
  title: string
  limit_description?: string | null
  money: Amount
}

const isVoucher = ({ type }: CompanyBenefit) => type === 'ds_repair'

export const claimable = (list: CompanyBenefit[]) =>
  list.filter(item => !isVoucher(item) && item.create_log_id)

/** What the customer chooses from. A benefit that finds none to stand in for is left out. */
export function offered(list: CompanyBenefit[]) {
  let choice: CompanyBenefit[] = []
  for (const benefit of list.filter(item => !isVoucher(item))) {
    const givesWay = (other: CompanyBenefit) => other.create_log_id === benefit.hidden && !other.still_remain
    choice = benefit.hidden ? choice.map(other => (givesWay(other) ? benefit : other)) : [...choice, benefit]
  }
  return choice
}

/** The retouching vouchers that go with a benefit. */
export const vouchersOf = ({ bindId }: CompanyBenefit, list: CompanyBenefit[]) =>
  bindId ? list.filter(item => isVoucher(item) && item.bindId === bindId) : []
