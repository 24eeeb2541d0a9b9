import { type Amount, listOf } from '@/core/replies'
import type { CouponType } from '../coupon/records'

/** A ladder is climbed step by step; the parts of a composite come in any order. */
export type MedalType = 'ladder' | 'composite'

/** Where a medal can be earned. */
export interface MedalJump {
  type?: 'link' | 'product' | 'person' | 'none'
  prod?: { brand: string; prodId: number }
  link?: string
}

/** What a medal brings: coupons, or else points. */
export interface MedalReward {
  type?: string
  couponType?: CouponType
  discount?: Amount
  count?: number
}

export interface Medal {
  medalId: number
  recordId: number
  sort: number
  name: string
  status: string
  type: string
  isLight: boolean
  parentId: number
  parentType?: MedalType
  count: number
  receiveTime?: string
  /** The progress in words, with `count` in them. */
  text?: string
  description: string
  defaultImg: string
  lightImg: string
  jump?: MedalJump
  reward?: MedalReward
  needs?: unknown
}

export interface MedalReply extends Omit<
  Medal,
  'description' | 'defaultImg' | 'lightImg' | 'jump' | 'reward' | 'needs'
> {
  content: {
    description: string
    unlitMedalImg: string
    medalImg: string
    jump?: MedalJump
    reward?: MedalReward
    needs?: unknown
  }
  children?: MedalReply[]
}

/** The back end also sends an empty record for none. */
const unlessEmpty = <T extends object>(record?: T) =>
  record && Object.keys(record).length ? record : undefined

export const toMedal = ({ content, children: _, ...medal }: MedalReply): Medal => ({
  ...medal,
  description: content.description,
  defaultImg: content.unlitMedalImg,
  lightImg: content.medalImg,
  jump: unlessEmpty(content.jump),
  reward: unlessEmpty(content.reward),
  needs: content.needs,
})

/** A medal with the medals that it is made of. */
export const toMedalDetail = (reply: MedalReply): Medal & { child?: Medal[] } => ({
  ...toMedal(reply),
  ...(reply.children?.length && { child: listOf(reply.children, toMedal) }),
})

/** The words before and after the first mention of the count; without one, the count comes last. */
export function aroundCount({ text = '', count }: Pick<Medal, 'text' | 'count'>) {
  const [before, ...after] = text.split(String(count))
  return { before, after: after.join(String(count)) }
}

export interface MedalGroupReply {
  medals?: MedalReply[]
  sort: number
  name: string
  status: string
}
