import type { CharmAnswers } from '../../src/studio/charm/api'
import type { ActivityReply } from '../../src/studio/order/activities'
import type { OrderChannel } from '../../src/studio/order/vocabulary'
import type { ProductPoses } from '../../src/studio/pose/records'

/** What makes an order special. */
export interface OrderTraits {
  /** Only for seeded orders: the name in the back office and in tests. */
  label?: string

  channel?: OrderChannel
  madeAtDesk?: boolean
  /** Booked by a store for a group. */
  isStoreGroup?: boolean
  campaign?: 'limited_time_buy' | 'join_group'
  /** A free second shoot. */
  isRetake?: boolean
  /**
   * The product that was shot again in another order, and the product that comes with a music membership.
   */
  retakenSkuId?: number
  musicSkuId?: number
  /** The order that shoots a part of this one again. */
  retake?: { orderId: number; isUnderWay: boolean }
  invoiceId?: number

  /** Cannot be refunded. */
  isFinal?: boolean
  /** The refund needs an account from the customer. */
  needsAccount?: boolean
  /** The time was changed on the last day, so every refund costs the fee. */
  movedLate?: boolean
  /** A filed refund, in yuan. */
  refund?: { cash: number; giftCard: number }

  poses?: ProductPoses[]
  charm?: CharmAnswers
  birthGift?: 'waiting' | 'exchanged'
  activities?: ActivityReply[]
  /** Offers the sister service for retouching, with a coupon. */
  offersTindra?: boolean
  /** The viewing is booked in the mini program. */
  inViewingTrial?: boolean
  asksEvaluation?: boolean
  /** The questionnaire is not answered yet. */
  asksSurvey?: boolean

  /** The time of the studio's last work on it. */
  advancedAt?: string
}

/** Appointments of an order besides the shoot. */
export interface Appointments {
  /** How often the shoot was moved. */
  moves?: number
  /** Has the weekday price, so it can only move to another weekday. */
  hasWorkdayPrice?: boolean
  keepsStore?: boolean
  /** The marketing activity of its time. */
  activityId?: number
  /** Set once the photos are ready. */
  viewing?: Viewing
}

export interface Viewing {
  noticeTime: string
  isOnline?: boolean
  isBig?: boolean
  booked?: { storeId: number; time: string }
}
