import { type Amount, listOf } from '@/core/replies'
import type { CouponType } from '../coupon/records'

/** "ladder": steps in order; "composite": parts in any order. */
export type MedalType = 'ladder' | 'composite'

/** A link to earn the medal. */
export interface MedalJump {
  type?: 'link' | 'product' | 'person' | 'none'
  prod?: { brand: string; prodId: number }
  link?: string
}

/** Coupons, or else points. */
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
  /** The progress as text, including `count`. */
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

/** An empty record also means none. */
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

/** A medal with its parts. */
export const toMedalDetail = (reply: MedalReply): Medal & { child?: Medal[] } => ({
  ...toMedal(reply),
  ...(reply.children?.length && { child: listOf(reply.children, toMedal) }),
})

/** Splits the text around the count. Without a match, the count goes to the end. */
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
