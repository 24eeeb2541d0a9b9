import { type Amount, type Sent, toAmount } from '@/core/replies'

export interface User {
  id: number
  name: string
  avatar: string
  phone: string
  sex: Gender | ''
  birth: string
  email: string
  togetherDays: number
  medalNum: number
  couponNum: number
  giftCardMoney: number
  nonCorporateGiftCardMoney: number
  corporateGiftCardMoney: number
  protocolVersion?: string
  /** A birthday can be changed once. */
  canEditBirth: boolean
  hasPassword: boolean
  positionId: number
  industryId: number
  cityId: number
  preference: Preference[]
  purpose: Purpose[]
  unionId: string
  newUserCouponFamily?: boolean
  /** Loaded on demand. */
  openId?: string
  /** Stores where the customer had a shoot. */
  consumeStoreList?: number[]
}

/** A preferred kind of photo. */
export interface Preference {
  preferenceId: number
  name: string
  imagePath: string
}

/** A purpose of photos. */
export interface Purpose {
  purposeId: number
  name: string
}

export type Gender = 'male' | 'female'
export const GENDER_TITLES: Record<Gender, string> = { male: '男士', female: '女士' }

/** "v1" to "v4". */
export type MemberLevel = `v${1 | 2 | 3 | 4}`

/** The conditions of a level. Index 0 is level 1. */
export interface LevelRule {
  exp: number
  consumeNum: number
}

export type RightType =
  'urgency' | 'retail_gift' | 'birthday_gift' | 'crop' | 'memory_point' | 'exclusive_appoint'

export interface WelfareRight {
  id: number
  type: RightType
  name: string
  sort: number
  /** By level. */
  desc: Partial<Record<MemberLevel, string>>
  iconClass: string
  note: string
  memberLevel: MemberLevel[]
  retailStatus?: string
  birthGiftStatus?: string
  orderId?: number
  expeditedTimes?: number
}

export interface Milestone {
  milestoneId: number
  integral: number
  name: string
  note: string
  type: string
  description: string
  receiveStatus: string
  rewardIcon: string
  count: number
}

export interface Member {
  level: MemberLevel
  baseIntegral: number
  totalIntegral: number
  expiredIntegral?: number
  consumeNum: number
  consumeTotal: number
  /** The new level was not announced yet. */
  isAlert: boolean
  reviewTime: string
  enablePush: boolean
  milestonePrizeStatus?: string
  isCollegeStudent: boolean
  isCoupleMember: boolean
  isCoupleMemberExpired: boolean
}

export interface UserReply {
  userId: number
  name?: string
  headSculpture?: string
  phone: string
  sex?: Gender | ''
  birth?: string
  email?: string
  togetherDays: number
  medalNum: number
  hasPassword: boolean
  positionId: number
  industryId: number
  cityId: number
  unionId: string
  isAlert: boolean
  preferentialInfo?: BalanceReply & { couponsCount?: number }
  tags?: {
    protocolVersion?: string
    editBirthday?: boolean
    preference?: Preference[]
    purpose?: Purpose[]
    newUserCouponFamily?: boolean
  }
  memberInfo?: MemberReply
}

interface MemberReply {
  userLevel: MemberLevel
  userExp: number
  userIntegral: number
  consumeNum: number
  consumeTotal?: Amount
  reviewTime?: string
  enablePush: boolean
  milestoneStatus?: string
  isCollegeStudent: boolean
  coupleMemberStatus?: string
}

/** The back end's state of a couple's membership. */
const COUPLE_ACTIVATED = 'activated'
const COUPLE_EXPIRED = 'expired'

export function toUser(reply: UserReply): { base: User; member: Partial<Member> } {
  const { preferentialInfo: balance = {}, tags = {}, memberInfo } = reply
  return {
    base: {
      id: reply.userId,
      name: reply.name ?? '',
      avatar: reply.headSculpture ?? '',
      phone: reply.phone,
      sex: reply.sex ?? '',
      birth: reply.birth ?? '',
      email: reply.email ?? '',
      togetherDays: reply.togetherDays,
      medalNum: reply.medalNum,
      couponNum: balance.couponsCount ?? 0,
      ...toBalance(balance),
      protocolVersion: tags.protocolVersion,
      canEditBirth: !tags.editBirthday,
      hasPassword: reply.hasPassword,
      positionId: reply.positionId,
      industryId: reply.industryId,
      cityId: reply.cityId,
      preference: tags.preference ?? [],
      purpose: tags.purpose ?? [],
      unionId: reply.unionId,
      newUserCouponFamily: tags.newUserCouponFamily,
    },
    // undefined means unknown, so keep the current data
    member: memberInfo ? toMember(memberInfo, reply.isAlert) : {},
  }
}

const toMember = (reply: MemberReply, isAlert: boolean): Member => ({
  level: reply.userLevel,
  baseIntegral: reply.userExp,
  totalIntegral: reply.userIntegral,
  consumeNum: reply.consumeNum,
  consumeTotal: toAmount(reply.consumeTotal),
  isAlert,
  reviewTime: reply.reviewTime?.slice(0, 10) ?? '',
  enablePush: reply.enablePush,
  milestonePrizeStatus: reply.milestoneStatus,
  isCollegeStudent: reply.isCollegeStudent,
  isCoupleMember: [COUPLE_ACTIVATED, COUPLE_EXPIRED].includes(reply.coupleMemberStatus ?? ''),
  isCoupleMemberExpired: reply.coupleMemberStatus === COUPLE_EXPIRED,
})

export interface Profession {
  professionId: number
  name: string
  items: { positionId: number; name: string }[]
}

export const toProfession = ({ items = [], ...industry }: Sent<Profession, 'items'>): Profession => ({
  ...industry,
  items,
})

/** An agreement. A new version needs the customer's consent. */
export interface UserProtocol {
  userProtocolKey: ProtocolKey
  userProtocolName?: string
  userProtocolUrl?: string
  latestVersion?: string
  updateVersion: boolean
}

export const PROTOCOL_KEYS = [
  'content_protocol',
  'blue_user_protocol',
  'third_protocol',
  'privacy_and_third_protocol',
  'account_and_usage_protocol',
] as const
export type ProtocolKey = (typeof PROTOCOL_KEYS)[number]

export interface GiftCardBalance {
  giftCardMoney: number
  nonCorporateGiftCardMoney: number
  corporateGiftCardMoney: number
}

export type BalanceReply = Partial<Record<keyof GiftCardBalance, Amount>>

export const toBalance = (reply: BalanceReply = {}): GiftCardBalance => ({
  giftCardMoney: toAmount(reply.giftCardMoney),
  nonCorporateGiftCardMoney: toAmount(reply.nonCorporateGiftCardMoney),
  corporateGiftCardMoney: toAmount(reply.corporateGiftCardMoney),
})
