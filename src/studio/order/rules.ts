import { SECOND } from '@/core/storage'
import { beijingDay, beijingMoment } from '@/core/time'
import { isFamilyLine } from '../brands/records'
import type { Order } from './records'
import { ORDER_TYPE_STORE_GROUP } from './vocabulary'

// What kind of order it is, and which page a change or refund leads to. `now` is passed in.

export const isMeituan = ({ orderChannel }: Order) => !!orderChannel?.startsWith('meituan_')
export const isFamily = ({ storeType }: Order) => isFamilyLine(storeType)
export const offersRefund = ({ isRefund, type }: Order) => isRefund && type !== ORDER_TYPE_STORE_GROUP

/** The day of the shoot in Beijing time. */
function orderDay({ reserveTime }: Order, now: number) {
  if (!reserveTime) return 'none'
  const today = beijingDay(now)
  if (reserveTime.startsWith(today)) return 'today'
  return reserveTime < today ? 'past' : 'later'
}

/** Of a refunded order, only goods can be left. */
export const hasShoot = ({ state }: Order) => state !== 'closed_by_refund'

export const hasShootDayCome = (order: Order, now: number) =>
  hasShoot(order) && ['today', 'past'].includes(orderDay(order, now))

const SECONDS_TO_PAY = 30 * 60

/**
 * Only for a countdown: the back end closes what was not paid in time, and until then it can be paid. Limited to the
 * full time, in case the phone's clock is behind.
 */
export function secondsToPay(since: string, now: number) {
  const left = SECONDS_TO_PAY - (now - beijingMoment(since)) / SECOND
  return Math.min(Math.max(left, 0), SECONDS_TO_PAY)
}

/** Orders from a store's counter are paid there. */
export const isPayable = ({ state, isPc }: Order) => state === 'submitted' && !isPc

/**
 * A shoot that coupons or gift cards have paid is booked at once, while its goods can still wait for payment.
 */
export const hasGoodsToPay = ({ state, isPc, retailNeedPayMoney }: Order) =>
  (state === 'wait_shooting' || state === 'working') && !isPc && retailNeedPayMoney > 0

/** Paid goods that were neither collected nor refunded. */
export const hasGoodsLeft = ({ isRetailTake, retailOrder }: Order) =>
  isRetailTake || retailOrder.some(({ state }) => ['paid', 'transporting', 'refunding'].includes(state))

export const isMusic = ({ thirdPartyProductType }: Order['productInfo'][number]) =>
  thirdPartyProductType === 'cloud_music'

/** Orders cancelled by the customer are not included. */
export const isClosed = ({ state }: Order) =>
  ['closed', 'closed_by_refund', 'closed_by_turn_out'].includes(state)

type Rule<Route> = [Route, (order: Order, now: number) => boolean]
const firstOf = <Route>(rules: Rule<Route>[], order: Order, now: number) =>
  rules.find(([, holds]) => holds(order, now))?.[0]

const familyWaits = (day: 'today' | 'past') => (order: Order, now: number) =>
  isFamily(order) && order.state === 'wait_shooting' && orderDay(order, now) === day

const MOVES: Rule<'meituan' | 'familyLimit' | 'familyToday' | 'familyPast' | 'family'>[] = [
  ['meituan', isMeituan],
  ['familyLimit', order => isFamily(order) && order.modifyCount >= 2],
  ['familyToday', familyWaits('today')],
  ['familyPast', familyWaits('past')],
  ['family', isFamily],
]

/** The page for changing the time. */
export const moveRoute = (order: Order, now: number) => firstOf(MOVES, order, now) ?? 'reserveTime'

const REFUNDS: Rule<'meituan' | 'familyToday' | 'familyPast' | 'family' | 'shootDay' | 'retake'>[] = [
  ['meituan', isMeituan],
  ['familyToday', familyWaits('today')],
  ['familyPast', familyWaits('past')],
  ['family', isFamily],
  ['shootDay', hasShootDayCome],
  ['retake', order => order.isRetakeOrder && hasShoot(order)],
]

/** The page for a refund. */
export const refundRoute = (order: Order, now: number) =>
  firstOf(REFUNDS, order, now) ?? refundByContent(order)

/** Only depends on what the order contains, not on its date or brand line. */
export function refundByContent({ retailType, allowRefund }: Order) {
  if (retailType === 'retailList') return 'retailRefundList'
  return allowRefund ? 'refund' : 'hotline'
}

/** For the shoot of an order that also has goods. */
export function shootRefundRoute({ isRetakeOrder, allowRefund }: Order) {
  if (isRetakeOrder) return 'retakeHotline'
  return allowRefund ? 'refund' : 'shootHotline'
}

export type MoveRoute = ReturnType<typeof moveRoute>
export type RefundRoute = ReturnType<typeof refundRoute | typeof shootRefundRoute>
