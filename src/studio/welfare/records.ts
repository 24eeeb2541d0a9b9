import { type Amount, toAmount } from '@/core/replies'
import { settings } from '@/core/settings'

/** Coupons, goods by post, goods to collect in a store, or a partner's code. */
export type WelfareType = 'coupon' | 'entity' | 'retail' | 'other'

export const WELFARE_TYPE_MAP: Record<WelfareType, string> = {
  coupon: '优惠券',
  entity: '实物礼品',
  retail: '门店自提',
  other: '合作品牌券码',
}

const onCdn = (paths: string[] = []) => paths.map(path => settings.cdnRoot + path)

/** A reward in a list. */
export interface WelfareCardReply {
  id: number
  name: string
  integral: Amount
  exchange_count?: number
  is_subscribe?: boolean
  /** -1 for unlimited. */
  inventory_count: Amount
  extend?: { single_exchange_quantity?: number; img?: string[] }
}

export type Reward = ReturnType<typeof toReward>

export const toReward = ({ id, name, extend, ...reply }: WelfareCardReply) => ({
  id,
  name,
  /** Price in points. */
  points: toAmount(reply.integral),
  img: onCdn(extend?.img).at(0),
  exchangeCount: reply.exchange_count ?? 0,
  isSubscribed: !!reply.is_subscribe,
  stock: Number(reply.inventory_count),
  /** Pieces per exchange. */
  units: extend?.single_exchange_quantity ?? 0,
})

type Stock = Pick<Reward, 'stock' | 'units'>

export const isSoldOut = ({ stock, units }: Stock) => stock !== -1 && stock < units

export function saleState(reward: Stock) {
  if (reward.stock === -1) return 'unlimit'
  if (isSoldOut(reward)) return 'out'
  return reward.stock < 50 ? 'hot' : 'normal'
}

export type Period = 'day' | 'month' | 'year'

export interface WelfareTerms {
  brand?: string
  store_type?: string
  coupon_limit_description?: string
  /** "receive_after": days from the exchange; others: until the end of a period. */
  valid_period_type?: string
  valid_period_receive_after?: number
  valid_period_receive_cycle?: Period
  valid_period_receive_expired_time?: string
  cycle_exchange_type?: Period
  cycle_every?: number
  cycle_exchange_quantity?: number
  description_front_type?: string
  description_word?: string
  description_img?: string[]
  exchange_crowd?: { type: string; people_group_pack_name?: string[] }
}

export interface WelfareDetailReply extends WelfareCardReply {
  preferential_type: WelfareType
  is_match_exchange_crowd?: boolean
  welfare_replenish_tips?: string
  extend?: WelfareCardReply['extend'] & WelfareTerms
}

export type RewardDetail = ReturnType<typeof toRewardDetail>

export function toRewardDetail(reply: WelfareDetailReply) {
  const terms: WelfareTerms = reply.extend ?? {}
  return {
    ...toReward(reply),
    type: reply.preferential_type,
    /** Whether the reward is for this member. */
    isOffered: !!reply.is_match_exchange_crowd,
    restockTip: reply.welfare_replenish_tips ?? '',
    terms,
    usage: terms.coupon_limit_description ?? '',
    description: terms.description_word ?? '',
    pictures: onCdn(terms.description_img),
    imgFirst: terms.description_front_type === 'img',
  }
}

export type ExchangedStatus = 'unused' | 'used' | 'expired'

export interface ExchangedWelfareReply {
  /** The record's id, which also identifies its address. */
  id: number
  welfare_id: number
  name: string
  img?: string[]
  avg_exchange_integral: Amount
  exchange_time: string
  start?: string
  end?: string
  status: ExchangedStatus
  preferential_type: WelfareType
  /** A partner's code, or the code to collect goods in a store. */
  split_after_code?: string
  brand?: string
  store_type?: string
  other_coupon_code_is_redirect?: boolean
  other_coupon_code_redirect_info?: { product_name: string; h5_page_url?: string }[]
  other_coupon_code_not_redirect_product_name?: string
}

export type ExchangedReward = ReturnType<typeof toExchangedReward>

export function toExchangedReward(reply: ExchangedWelfareReply) {
  const { id, name, status, brand, start = '', end = '' } = reply
  const redirect = reply.other_coupon_code_is_redirect
    ? reply.other_coupon_code_redirect_info?.[0]
    : undefined
  return {
    id,
    name,
    status,
    brand,
    start,
    end,
    welfareId: reply.welfare_id,
    type: reply.preferential_type,
    img: onCdn(reply.img).at(0),
    points: toAmount(reply.avg_exchange_integral),
    exchangeTime: reply.exchange_time,
    code: reply.split_after_code ?? '',
    storeType: reply.store_type,
    partner: {
      product: redirect?.product_name ?? reply.other_coupon_code_not_redirect_product_name ?? '',
      link: redirect?.h5_page_url,
    },
  }
}

/** A postal address. */
export interface Delivery {
  receiver: string
  phone: string
  address: string
}

export interface PointClearingReply {
  point: Amount
  point_cleared_time?: string
}

/** The points that expire next, and the date as text. An empty list means none. */
export function toClearing(reply: PointClearingReply | never[] = []) {
  if (Array.isArray(reply) || !toAmount(reply.point) || !reply.point_cleared_time) return undefined
  const [year, month, day] = reply.point_cleared_time.split('-')
  return { point: toAmount(reply.point), time: `${year}年${month}月${day}日` }
}
