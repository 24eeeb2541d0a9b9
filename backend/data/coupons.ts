import { beijingMoment } from '../../src/core/time'
import type { CouponType } from '../../src/studio/coupon/records'
import { DAY, timeText } from './times'

export interface Coupon {
  couponId: number
  name: string
  /** In yuan; for a percentage coupon, the tenths of the price that remain. */
  discount: number
  stopUsage: string
  /** Default: takes off yuan. */
  type?: CouponType
  /** Default: every product of the main lines. */
  spuIds?: number[]
  /** When the customer got it, and when it starts to count. Default: 90 days before its end. */
  bindAt?: string
  isUsed?: boolean
  isAbolished?: boolean
  isLiveExclusive?: boolean
  templateId?: number
  /** Excludes a company's gift cards from the same order. */
  isSpecial?: boolean
  isForStudents?: boolean
  /** Can only be exchanged, for gift-card money or for a card of each product. */
  swapsFor?: { giftMoney: number; spuIds: number[] }
}

/** The wallet of 林小满. */
export const createCoupons = (now: number): Coupon[] => [
  {
    couponId: 7001,
    name: '形象照立减券',
    discount: 50,
    stopUsage: timeText(now + 20 * DAY),
    spuIds: [1004, 1005],
  },
  {
    couponId: 7002,
    name: '全家福立减券',
    discount: 100,
    stopUsage: timeText(now + 60 * DAY),
    spuIds: [3001, 3002],
  },
  { couponId: 7003, name: '老朋友见面礼', discount: 20, stopUsage: timeText(now + 5 * DAY) },
  {
    couponId: 7004,
    name: '证件照体验券',
    discount: 0,
    stopUsage: timeText(now + 90 * DAY),
    type: 'product_coupon',
    spuIds: [1001],
  },
  {
    couponId: 7005,
    name: '多修一张',
    discount: 0,
    stopUsage: timeText(now + 40 * DAY),
    type: 'ds_repair',
  },
  {
    couponId: 7006,
    name: '夏日九折',
    discount: 9,
    stopUsage: timeText(now - 90 * DAY),
    type: 'discount_coupon',
  },
  {
    couponId: 7007,
    name: '毕业季立减券',
    discount: 30,
    stopUsage: timeText(now - 150 * DAY),
    spuIds: [1005],
    isUsed: true,
  },
  {
    couponId: 7020,
    name: '写真八五折',
    discount: 8.5,
    stopUsage: timeText(now + 45 * DAY),
    type: 'discount_coupon',
    spuIds: [1006, 1007],
  },
]

export const isAvailable = ({ isUsed, isAbolished, stopUsage }: Coupon) =>
  !isUsed && !isAbolished && stopUsage > timeText(Date.now())

export const bindAtOf = ({ bindAt, stopUsage }: Coupon) =>
  bindAt ?? timeText(Math.min(Date.now(), beijingMoment(stopUsage) - 90 * DAY))

/** Codes that customers can redeem. */
export const COUPON_CODES: Record<string, Omit<Coupon, 'couponId' | 'stopUsage'> & { isGift?: boolean }> = {
  QINGHE30: { name: '写给你的三十元', discount: 30 },
  NEWFACE: { name: '证件照体验券', discount: 0, type: 'product_coupon', spuIds: [1001] },
  GIFT40: { name: '朋友送的四十元', discount: 40, isGift: true },
  OLDCARD: {
    name: '旧版签证照卡',
    discount: 0,
    type: 'product_coupon',
    spuIds: [1002],
    swapsFor: { giftMoney: 168, spuIds: [1001, 1002] },
  },
}
