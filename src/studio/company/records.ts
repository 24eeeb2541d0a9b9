import type { Amount } from '@/core/replies'

/** A benefit from a company's order. Claiming sends the record back unchanged, including nulls. */
export interface CompanyBenefit {
  /** "coupon", "product_card", "gift_card", or "ds_repair" for a retouching voucher. */
  type: string
  create_log_id?: number | null
  /** Links retouching vouchers to a benefit. */
  bindId?: number | null
  /** The `create_log_id` of the benefit that this one replaces, unless that one has `still_remain`. */
  hidden?: number | null
  still_remain?: boolean | null
  name: string
  /** Shown before "立减券". */
  title: string
  limit_description?: string | null
  money: Amount
}

const isVoucher = ({ type }: CompanyBenefit) => type === 'ds_repair'

export const claimable = (list: CompanyBenefit[]) =>
  list.filter(item => !isVoucher(item) && item.create_log_id)

/** The benefits to choose from. A replacement without its original is left out. */
export function offered(list: CompanyBenefit[]) {
  let choice: CompanyBenefit[] = []
  for (const benefit of list.filter(item => !isVoucher(item))) {
    const isReplaced = (other: CompanyBenefit) =>
      other.create_log_id === benefit.hidden && !other.still_remain
    choice = benefit.hidden
      ? choice.map(other => (isReplaced(other) ? benefit : other))
      : [...choice, benefit]
  }
  return choice
}

/** The retouching vouchers of a benefit. */
export const vouchersOf = ({ bindId }: CompanyBenefit, list: CompanyBenefit[]) =>
  bindId ? list.filter(item => isVoucher(item) && item.bindId === bindId) : []
