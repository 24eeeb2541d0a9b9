import { round2, sumMoney } from '../../src/core/money'
import { Refusal } from '../reply'
import type { Customer } from './customers'

/** Gift-card money in yuan, by whose card it comes from. */
export interface GiftMoney {
  own: number
  corporate: number
}

export const giftTotal = (money?: GiftMoney) => sumMoney(money?.own ?? 0, money?.corporate ?? 0)

/** Takes money from the customer's cards, the company's first, and says from which. All of it, or nothing. */
export function spendGiftMoney({ giftCard }: Customer, amount: number, { ownOnly = false } = {}): GiftMoney {
  const corporate = ownOnly ? 0 : Math.min(giftCard.corporate, amount)
  const own = round2(amount - corporate)
  if (own > giftCard.own)
    throw new Refusal(ownOnly && giftCard.corporate ? '企业礼品卡不能和限定优惠券一起使用' : '礼品卡余额不足')
  giftCard.corporate = round2(giftCard.corporate - corporate)
  giftCard.own = round2(giftCard.own - own)
  return { own, corporate }
}

/** Gives money back, or to a card of the customer's own: `addGiftMoney(customer, { own: 50 })`. */
export function addGiftMoney({ giftCard }: Customer, { own = 0, corporate = 0 }: Partial<GiftMoney>) {
  giftCard.own = sumMoney(giftCard.own, own)
  giftCard.corporate = sumMoney(giftCard.corporate, corporate)
}
