import { beijingMoment } from '../../src/core/time'
import type { BuyChannel, GivingStatus } from '../../src/studio/giftCard/records'
import { addDays, addMonths } from '../../src/studio/reservation/days'
import { dateText } from './times'

export interface Card {
  id: number
  /** Default cover when absent. */
  coverId?: number
  money: number
  balance: number
  channel: BuyChannel
  boundAt: number
  endsAt: number
  giveStatus?: GivingStatus
  giverName?: string
  /** A refund was paid onto this card. */
  isRefunded?: boolean
  /** Limits which coupons it can be combined with. */
  rule?: string
}

let lastId = 5000

/** An unused card, valid for three years. */
export const newCard = (money: number, channel: BuyChannel, more: Partial<Card> = {}): Card => {
  const boundAt = more.boundAt ?? Date.now()
  const lastDay = addMonths(dateText(boundAt), 3 * 12)
  const endsAt = beijingMoment(addDays(lastDay, 1)) - 1
  return { id: ++lastId, money, balance: money, channel, boundAt, endsAt, ...more }
}

export const isExpired = ({ endsAt }: Card) => endsAt < Date.now()

export const byEnd = (cards: Card[]) => [...cards].sort((one, other) => one.endsAt - other.endsAt)
