import type { Gender, GiftCardBalance, ProtocolKey, UserReply } from '../../src/studio/user/records'
import type { PointRecord } from '../../src/studio/member/records'
import type { Delivery } from '../../src/studio/welfare/records'
import type { MemberLevel } from '../../src/studio/user/records'
import { type CartEntry, createCart } from './cart'
import { type Coupon, createCoupons } from './coupons'
import type { Card } from './cards'
import { giftMoneyOf, giftTotal } from './giftMoney'
import { PREFERENCES, PURPOSES } from './membership'
import { avatar } from './pictures'
import { DAY, timeText } from './times'

/** The code in every SMS, and the password of customers who have one. */
export const SMS_CODE = '123456'
export const PASSWORD = 'qinghe123'

/** A reward that was bought with points, and its delivery address. */
export interface ExchangedReward {
  id: number
  rewardId: number
  exchangeTime: string
  validUntil: string
  status: 'unused' | 'used' | 'expired'
  code: string
}

export interface Customer {
  userId: number
  /** Empty until set. */
  password: string
  profile: Pick<
    Required<UserReply>,
    'name' | 'headSculpture' | 'phone' | 'sex' | 'birth' | 'email' | 'positionId' | 'industryId' | 'cityId'
  >
  tags: NonNullable<UserReply['tags']>
  joinedAt: number
  phoneChangedAt?: number
  level: MemberLevel
  /** The app has not announced the new level yet. */
  levelIsNews: boolean
  enablePush: boolean
  individualised: boolean
  giftCards: Card[]
  coupons: Coupon[]
  isStudent?: boolean
  /** The studio's own account in the community. */
  isOfficial?: boolean
  /** Suspected of reselling, so checkout shows a warning. */
  isSuspect?: boolean
  points: PointRecord[]
  /** Purchases that count for the level. */
  consumeNum: number
  infoIsRewarded?: boolean
  /** Whether the top level's yearly gift was claimed. */
  hasClaimedGift?: boolean
  /** Campaigns whose notices the customer gets. */
  subscriptions: string[]
  /** Dates by medal id, and the medals not announced yet. */
  medals: Record<number, string>
  newMedals: number[]
  milestones: number[]
  rewards: ExchangedReward[]
  /** Addresses, by reward or prize. */
  deliveries: Record<string, Delivery>
  /** Company orders that the customer belongs to. */
  companyOrders: string[]
  /** Company orders whose benefit the customer has claimed. */
  companyClaims: string[]
  cart: CartEntry[]
  protocols: ProtocolKey[]
  searchWords: { searchWordId: number; searchWord: string }[]
  /** Search history. */
  productWords: { searchTermId: number; content: string }[]
  /** Whether the newcomers' guide and the posting hint were shown. */
  guideSeen: boolean
  tipClosed: boolean
}

/** Every account has accepted these; the community rules follow with the first post. */
const AGREED: ProtocolKey[] = [
  'blue_user_protocol',
  'third_protocol',
  'privacy_and_third_protocol',
  'account_and_usage_protocol',
]

export const newCustomer = (userId: number, phone: string, now = Date.now()): Customer => ({
  userId,
  password: '',
  profile: {
    name: `青禾${phone.slice(-4)}`,
    headSculpture: '',
    phone,
    sex: '',
    birth: '',
    email: '',
    positionId: 0,
    industryId: 0,
    cityId: 0,
  },
  tags: {},
  joinedAt: now,
  level: 'v1',
  levelIsNews: false,
  enablePush: true,
  individualised: true,
  giftCards: [],
  coupons: [],
  points: [],
  consumeNum: 0,
  subscriptions: [],
  medals: {},
  newMedals: [],
  milestones: [],
  rewards: [],
  deliveries: {},
  companyOrders: [],
  companyClaims: [],
  cart: [],
  protocols: [...AGREED],
  searchWords: [],
  productWords: [],
  guideSeen: false,
  tipClosed: false,
})

export function createCustomers(now: number): Customer[] {
  const customer = (
    userId: number,
    name: string,
    seed: string,
    sex: Gender,
    level: MemberLevel = 'v1',
  ): Customer => {
    const plain = newCustomer(userId, String(13_800_000_000 + userId), now - 400 * DAY)
    return {
      ...plain,
      password: PASSWORD,
      profile: { ...plain.profile, name, headSculpture: avatar(seed), sex },
      level,
      guideSeen: true,
      protocols: [...AGREED, 'content_protocol'],
    }
  }
  const xiaoman = customer(1, '林小满', 'xiaotang', 'female', 'v2')
  const dachuan = customer(2, '陈大川', 'hao', 'male')
  return [
    {
      ...xiaoman,
      profile: {
        ...xiaoman.profile,
        birth: '1996-05-21',
        email: 'xiaoman@example.com',
        industryId: 1,
        positionId: 102,
        cityId: 330100000,
      },
      tags: { preference: [PREFERENCES[0], PREFERENCES[2]], purpose: [PURPOSES[1]] },
      coupons: createCoupons(now),
      cart: createCart(),
      searchWords: [{ searchWordId: 1, searchWord: '全家福' }],
      protocols: [...AGREED],
    },
    { ...dachuan, joinedAt: now - 3 * DAY, protocols: [...AGREED], guideSeen: false },
    customer(3, '苏禾', 'hua', 'female', 'v3'),
    customer(4, '周小雨', 'fei', 'female', 'v2'),
    customer(5, '顾一一', 'yi', 'female', 'v2'),
    customer(6, '宋晚', 'wan', 'female', 'v1'),
    customer(7, '丹丹妈妈', 'shan', 'female', 'v3'),
    customer(8, '沈阿姨', 'wenyu', 'female', 'v4'),
    { ...customer(21, '许知夏', 'le', 'female'), phoneChangedAt: now - 30 * DAY },
    { ...customer(22, '何小舟', 'cheng', 'male'), password: '' },
    { ...customer(23, '唐果', 'ying', 'female'), coupons: createCoupons(now).slice(0, 1) },
    { ...customer(41, '青禾映照相馆', 'ling', 'female', 'v4'), isOfficial: true },
    { ...newCustomer(42, '13800000042', now - 400 * DAY), level: 'v3' },
    ...createCheckoutCustomers(now, customer),
  ]
}

/** Customers for the different cases of checkout. */
function createCheckoutCustomers(
  now: number,
  customer: (id: number, name: string, seed: string, sex: Gender) => Customer,
) {
  const checkoutCustomer = (
    userId: number,
    name: string,
    seed: string,
    coupon?: Pick<Coupon, 'name' | 'discount'> & Partial<Coupon>,
  ): Customer => {
    const plain = customer(userId, name, seed, 'female')
    return {
      ...plain,
      profile: { ...plain.profile, birth: '2001-03-08' },
      coupons: coupon ? [{ couponId: 7030 + userId, stopUsage: timeText(now + 30 * DAY), ...coupon }] : [],
    }
  }
  return [
    checkoutCustomer(11, '何青', 'qing', { name: '限定立减券', discount: 60, isSpecial: true }),
    {
      ...checkoutCustomer(12, '夏同学', 'qian', { name: '学生立减券', discount: 40, isForStudents: true }),
      isStudent: true,
    },
    checkoutCustomer(13, '凌店长', 'ling', {
      name: '员工五折券',
      discount: 5,
      type: 'discount_coupon',
      templateId: 1384,
    }),
    { ...checkoutCustomer(14, '荣小姐', 'rong'), isSuspect: true },
  ]
}

/** The day of joining counts as the first. */
export const togetherDays = ({ joinedAt }: Customer) => Math.floor((Date.now() - joinedAt) / DAY) + 1

export const pointsOf = ({ points }: Customer) => points.reduce((sum, record) => sum + record.points, 0)

export function balanceOf(customer: Customer): GiftCardBalance {
  const money = giftMoneyOf(customer)
  return {
    giftCardMoney: giftTotal(money),
    nonCorporateGiftCardMoney: money.own,
    corporateGiftCardMoney: money.corporate,
  }
}
