import { type Amount, listOf, toAmount } from '@/core/replies'
import type { LevelRule, MemberLevel, RightType, WelfareRight } from '../user/records'
import { isLevel, LEVEL_MAP, TOP_LEVEL } from './levels'

interface LevelProgress {
  current: number
  next: number
  need: number
  /** 1 for 100%. More for levels below the member's own. */
  percent: number
}

/** The progress towards a level. For the member's own level, towards the next one, if any. */
export function levelProgress(
  member: { level?: MemberLevel; baseIntegral?: number; consumeNum?: number },
  rules: readonly LevelRule[],
  level: MemberLevel | undefined,
  kind: 'growth' | 'purchases',
): LevelProgress | undefined {
  if (!level) return
  const number = Number(level[1])
  const isOwnLevel = level === (member.level ?? 'v1') && level !== TOP_LEVEL
  const rule = rules[isOwnLevel ? number : number - 1]
  if (!rule) return
  const [current = 0, next = 0] =
    kind === 'growth' ? [member.baseIntegral, rule.exp] : [member.consumeNum, rule.consumeNum]
  return { current, next, need: next - current, percent: next ? Math.round((current / next) * 100) / 100 : 0 }
}

export interface WelfareRightReply {
  welfareId: number
  welfareName: string
  sort: number
  memberLevel?: MemberLevel[]
  extend: { type: RightType; desc: Partial<Record<MemberLevel, string>>; iconClass?: string; note: string }
  welfareRetailStatus?: string
  birthGiftStatus?: string
  orderId?: number
  expeditedTimes?: number
}

/** Most important first; among equals, the later one first. */
export const toWelfareRights = (replies: WelfareRightReply[] | undefined): WelfareRight[] =>
  listOf(replies, ({ welfareId, welfareName, welfareRetailStatus, memberLevel = [], extend, ...rest }) => ({
    ...rest,
    ...extend,
    memberLevel,
    iconClass: extend.iconClass ?? '',
    id: welfareId,
    name: welfareName,
    retailStatus: welfareRetailStatus,
  }))
    .sort((a, b) => a.sort - b.sort)
    .reverse()

export interface PointRecord {
  recordId: number
  points: number
  type: string
  createdAt: string
}

interface PrizeGoods {
  id: number
  name: string
  img: string
  originalPrice: number
  productNote: string
}

export interface PrizeReply {
  code: string
  expireTime: string
  host: string
  retailProducts?: {
    productId: number
    productName: string
    money?: Amount
    sku?: { name: string; image: string }[]
  }[]
}

/** Goods with the code to collect them in a store. */
export const toPrize = ({ code, expireTime, host, retailProducts }: PrizeReply) => ({
  code,
  expireTime,
  retailProducts: listOf(retailProducts, ({ productId, productName, money, sku = [] }): PrizeGoods => ({
    id: productId,
    name: productName,
    img: host + (sku[0]?.image ?? ''),
    originalPrice: toAmount(money),
    productNote: sku.map(({ name }) => name).join(','),
  })),
})

interface UserLevel {
  key: string
  color: string
  name: string
}

const BADGE_COLORS: Record<MemberLevel, string> = {
  v1: '#9BE89E',
  v2: '#FFC3BD',
  v3: '#FF9266',
  v4: '#C18AEE',
}

/** Default: the first level. */
export function findUserLevel(code: string): UserLevel {
  const key = isLevel(code) ? code : 'v1'
  return { key, color: BADGE_COLORS[key], name: LEVEL_MAP[key] }
}
