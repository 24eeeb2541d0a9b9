import { round2, sumMoney } from '../../src/core/money'
import { Refusal } from './refusal'
import { byEnd, type Card, isExpired, newCard } from './cards'

interface Holder {
  giftCards: Card[]
}

/** Gift-card money in yuan, from the customer's own cards and from a company's. */
export interface GiftMoney {
  own: number
  corporate: number
}

/** A payment, with the cards that it came from. */
export interface GiftPayment extends GiftMoney {
  parts?: { card: Card; amount: number }[]
}

export const giftTotal = (money?: GiftMoney) => sumMoney(money?.own ?? 0, money?.corporate ?? 0)

const kindOf = ({ channel }: Card): keyof GiftMoney => (channel === 'business' ? 'corporate' : 'own')
const balanceOn = (cards: Card[]) => sumMoney(...cards.map(({ balance }) => balance))

const usableCards = ({ giftCards }: Holder, kind?: keyof GiftMoney) =>
  giftCards.filter(
    card => !isExpired(card) && card.giveStatus !== 'giving' && (!kind || kindOf(card) === kind),
  )

export const giftMoneyOf = (customer: Holder): GiftMoney => ({
  own: balanceOn(usableCards(customer, 'own')),
  corporate: balanceOn(usableCards(customer, 'corporate')),
})

/** Takes the whole amount, or refuses. Cards that expire first are used first. */
export function spendGiftMoney(customer: Holder, amount: number, { ownOnly = false } = {}): GiftPayment {
  const cards = usableCards(customer, ownOnly ? 'own' : undefined)
  if (round2(amount) > balanceOn(cards)) {
    const isBarred = ownOnly && giftMoneyOf(customer).corporate > 0
    throw new Refusal(isBarred ? '企业礼品卡不能和限定优惠券一起使用' : '礼品卡余额不足')
  }
  const spent: Required<GiftPayment> = { own: 0, corporate: 0, parts: [] }
  for (const card of byEnd(cards)) {
    const part = Math.min(card.balance, round2(amount - giftTotal(spent)))
    if (!part) continue
    card.balance = round2(card.balance - part)
    spent.parts.push({ card, amount: part })
    spent[kindOf(card)] = sumMoney(spent[kindOf(card)], part)
  }
  return spent
}

/**
 * Puts a payment, or part of it, back on its cards, or on a new card if one has expired. Refunded cards cannot
 * be given away.
 */
export function returnGiftMoney(
  customer: Holder,
  paid?: GiftPayment,
  { amount = giftTotal(paid), isRefund = false } = {},
) {
  for (const { card, amount: taken } of paid?.parts ?? []) {
    const part = Math.min(taken, amount)
    if (!part) return
    if (isExpired(card)) addGiftMoney(customer, { [kindOf(card)]: part })
    else {
      card.balance = sumMoney(card.balance, part)
      card.isRefunded ||= isRefund
    }
    amount = round2(amount - part)
  }
}

/** Adds money on a new card that cannot be given away: `addGiftMoney(customer, { own: 50 })`. */
export function addGiftMoney({ giftCards }: Holder, { own = 0, corporate = 0 }: Partial<GiftMoney>) {
  if (own > 0) giftCards.push(newCard(own, 'headquarters'))
  if (corporate > 0) giftCards.push(newCard(corporate, 'business'))
}
