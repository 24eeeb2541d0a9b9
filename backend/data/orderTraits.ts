import type { CharmAnswers } from '../../src/studio/charm/api'
import type { ActivityReply } from '../../src/studio/order/activities'
import type { OrderChannel } from '../../src/studio/order/vocabulary'
import type { ProductPoses } from '../../src/studio/pose/records'

/** What sets an order apart from a plain one that was made in the app. */
export interface OrderTraits {
  /** Of a seeded order: the back office shows it, and tests find the order by it. */
  label?: string

  channel?: OrderChannel
  madeAtDesk?: boolean
  /** A store has taken it for a group. */
  isStoreGroup?: boolean
  campaign?: 'limited_time_buy' | 'join_group'
  /** It is a shoot made again, for nothing. */
  isRetake?: boolean
  /** The product that was shot again in another order, and the one that comes with a music membership. */
  retakenSkuId?: number
  musicSkuId?: number
  /** The order in which a part of it is shot again. */
  retake?: { orderId: number; isUnderWay: boolean }
  invoiceId?: number

  /** Nothing of it is paid back. */
  isFinal?: boolean
  /** Its money cannot go back before the customer has named an account. */
  needsAccount?: boolean
  /** Its time was changed on the last day: a refund costs the fee whenever it comes. */
  movedLate?: boolean
  /** The refund that is filed, in yuan. */
  refund?: { cash: number; giftCard: number }

  poses?: ProductPoses[]
  charm?: CharmAnswers
  birthGift?: 'waiting' | 'exchanged'
  activities?: ActivityReply[]
  /** The sister service for retouching is offered, with its coupon. */
  offersTindra?: boolean
  /** Its viewing is booked in the mini program. */
  inViewingTrial?: boolean
  asksEvaluation?: boolean
  /** Its questionnaire is still to be answered. */
  asksSurvey?: boolean

  /** When the studio last did something about it. */
  advancedAt?: string
}

/** What an order keeps of its appointments beside the time of the shoot. */
export interface Appointments {
  /** How often its time has been changed. */
  moves?: number
  /** It has a workday price, and cannot move to another kind of day. */
  hasWorkdayPrice?: boolean
  keepsStore?: boolean
  /** The appointment activity that its time belongs to. */
  activityId?: number
  /** From the moment in which its photos are ready. */
  viewing?: Viewing
}

export interface Viewing {
  noticeTime: string
  isOnline?: boolean
  isBig?: boolean
  booked?: { storeId: number; time: string }
}
