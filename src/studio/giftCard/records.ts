import { orderBy } from 'es-toolkit'
import { type Amount, listOf, toAmount } from '@/core/replies'
import { beijingMoment, beijingText, dottedDate } from '@/core/time'

/** Card states in the app, in the order of the wallet's tabs. */
export const GIFT_CARD_STATUS_MAP = {
  all: '全部',
  buy: '已购买',
  used: '已使用',
  giving: '赠送中',
  given: '已赠送',
  received: '已收到',
  expired: '已过期',
}
export type GiftCardStatus = keyof typeof GIFT_CARD_STATUS_MAP
export const GIFT_CARD_STATUS = Object.keys(GIFT_CARD_STATUS_MAP) as GiftCardStatus[]

export type GivingStatus = 'giving' | 'canceled' | 'received'

export type BuyChannel =
  'store' | 'business' | 'headquarters' | 'personal' | 'store_retail' | 'online_personal'

export const GIVE_GIFT_CARD_TITLE = [
  '送你青禾映礼品卡，快来拍照吧！',
  '最有仪式感的礼物，留住你的美好回忆',
  '拍一张照片纪念，有仪式感的生活',
]

export interface GiftCardReply {
  giftCardId: number
  giftCardCoverId?: number
  giftCardCoverImg?: string
  balance?: Amount
  money?: Amount
  stopUsage?: string
  /** "used" only means that the card is bound, even with its full value. */
  status: string
  giveStatus?: GivingStatus | ''
  /** The receiver. */
  userName?: string
  /** The giver. */
  oldUserName?: string
  refundId?: number | string
  bindAt?: string
  orderBuyChannel?: BuyChannel
  isAttachOtherCoupon?: boolean
  isAttachRepairCoupon?: boolean
  description?: string
}

/** Unknown states are returned unchanged. */
function getGiftCardStatus(realStatus: string, giveStatus: string, balance: number) {
  if (realStatus !== 'used') return realStatus
  if (giveStatus === 'received' || giveStatus === 'giving') return giveStatus
  return balance === 0 ? 'used' : 'buy'
}

export type GiftCard = ReturnType<typeof toGiftCard>

/** `type` is the requested list. */
export function toGiftCard(type: GiftCardStatus, reply: GiftCardReply) {
  const { giveStatus = '', refundId } = reply
  const balance = toAmount(reply.balance)
  const money = toAmount(reply.money)
  const realStatus = type === 'given' ? type : reply.status
  const status = getGiftCardStatus(realStatus, giveStatus, balance)
  const isOnline = reply.orderBuyChannel === 'online_personal'
  return {
    id: reply.giftCardId,
    coverId: reply.giftCardCoverId,
    coverImg: reply.giftCardCoverImg ?? '',
    balance,
    money,
    expiredDate: dottedDate(reply.stopUsage ?? ''),
    realStatus,
    giveStatus,
    status,
    toUser: (status === 'given' && reply.userName) || '',
    fromUser: (status === 'received' && reply.oldUserName) || '',
    canGiven: balance === money && realStatus === 'used' && !refundId && isOnline,
    refundId,
    bindTime: reply.bindAt ?? '',
    isBusiness: reply.orderBuyChannel === 'business',
    isOnline,
    /** Excludes some coupons; the description lists them. */
    isSpecialCard: !reply.isAttachOtherCoupon || !reply.isAttachRepairCoupon,
    description: reply.description ?? '',
  }
}

export const isUsable = ({ status, balance }: GiftCard) =>
  (status === 'buy' || status === 'received') && balance !== 0

/** Cards by tab. Those without a date come first, then the latest. */
export function giftCardMapByType(cards: readonly GiftCard[]) {
  const sorted = cards
    .map(card => ({
      card,
      boundAt: (card.bindTime && beijingMoment(card.bindTime)) || Number.MAX_VALUE,
    }))
    .sort((one, other) => other.boundAt - one.boundAt)
    .map(({ card }) => ({ ...card }))
  const isUnder = (tab: GiftCardStatus, { status, balance }: GiftCard) =>
    tab === 'all' || tab === status || (tab === 'used' && status === 'received' && balance === 0)
  return Object.fromEntries(
    GIFT_CARD_STATUS.map(tab => [tab, sorted.filter(card => isUnder(tab, card))]),
  ) as Record<GiftCardStatus, GiftCard[]>
}

interface CoverReply {
  giftCardCoverId: number
  giftCardTopicId: number
  giftCardCoverTitle?: string
  giftCardCoverImgPath?: string
  giftCardCoverSequence?: number
}

export interface TopicReply {
  giftCardTopicId: number
  giftCardSeriesId?: number
  giftCardTopicImgPath?: string
  giftCardTopicSequence?: number
  giftCardTopicTitle?: string
  giftCardCovers?: CoverReply[]
}

export interface SeriesReply {
  giftCardSeriesId: number
  giftCardSeriesSequence?: number
  giftCardTitle?: string
  giftCardTopics?: TopicReply[]
}

const highestFirst = <T extends { sequence: number }>(list: T[]) => orderBy(list, ['sequence'], ['desc'])

export type GiftCardCover = ReturnType<typeof toCover>

const toCover = (reply: CoverReply) => ({
  id: reply.giftCardCoverId,
  topicId: reply.giftCardTopicId,
  title: reply.giftCardCoverTitle ?? '',
  imgPath: reply.giftCardCoverImgPath ?? '',
  sequence: reply.giftCardCoverSequence ?? 0,
})

export const toTopic = (reply: TopicReply) => ({
  id: reply.giftCardTopicId,
  seriesId: reply.giftCardSeriesId,
  imgPath: reply.giftCardTopicImgPath ?? '',
  sequence: reply.giftCardTopicSequence ?? 0,
  title: reply.giftCardTopicTitle ?? '',
  covers: highestFirst(listOf(reply.giftCardCovers, toCover)),
})

export type GiftCardSeries = ReturnType<typeof toSeries>

const toSeries = (reply: SeriesReply) => ({
  id: reply.giftCardSeriesId,
  sequence: reply.giftCardSeriesSequence ?? 0,
  title: reply.giftCardTitle ?? '',
  topics: listOf(reply.giftCardTopics, toTopic),
})

export const toCatalogue = (replies?: SeriesReply[]) =>
  highestFirst(listOf(replies, toSeries).filter(({ topics }) => topics.length))

export interface FaceValuesReply {
  faceValueMin?: Amount
  faceValueMax?: Amount
  faceValueList?: Amount[]
}

export const toFaceValues = (reply: FaceValuesReply) => ({
  amountList: listOf(reply.faceValueList, toAmount),
  minCustomizeAmount: toAmount(reply.faceValueMin),
  maxCustomizeAmount: toAmount(reply.faceValueMax),
})

export interface OrderCardReply {
  giftCardId: number
  giftCardCode?: string
  giftCardDesc?: string
  giftCardImgPath?: string
  giftCardMoney?: Amount
  giftCardStatus?: string
  giftCardTitle?: string
}

export const toOrderCard = (reply: OrderCardReply) => ({
  cardId: reply.giftCardId,
  code: reply.giftCardCode,
  desc: reply.giftCardDesc,
  imgPath: reply.giftCardImgPath,
  money: toAmount(reply.giftCardMoney),
  status: reply.giftCardStatus,
  title: reply.giftCardTitle,
})

export interface GiveReply {
  giftCardMoney?: Amount
  giftCardStopUsage?: string
  giftCardCoverImgPath?: string
  giveStatus: GivingStatus
  giveUserId?: number | string
  /** The giver. */
  userName?: string
  receiveUserId?: number | string
  title?: string
  words?: string
}

export type GivenCardDetail = ReturnType<typeof toGivenCardDetail>

export const toGivenCardDetail = (reply: GiveReply) => ({
  cardInfo: {
    money: toAmount(reply.giftCardMoney),
    expiredDate: dottedDate(reply.giftCardStopUsage ?? ''),
    coverImg: reply.giftCardCoverImgPath ?? '',
    status: reply.giveStatus,
  },
  giverInfo: { id: reply.giveUserId, name: reply.userName ?? '' },
  receiverInfo: { id: reply.receiveUserId, title: reply.title ?? '', words: reply.words ?? '' },
})

export interface WechatCardReply {
  code: string
  cover?: { img_path?: string }
  created_at?: string
  stop_usage?: string
  balance?: Amount
  status?: string
}

/** Default: three years. */
function wechatCardEnd({ stop_usage, created_at }: WechatCardReply) {
  if (stop_usage || !created_at) return stop_usage ?? ''
  // 29 February becomes 1 March
  const end = beijingMoment(`${Number(created_at.slice(0, 4)) + 3}${created_at.slice(4)}`)
  return Number.isNaN(end) ? '' : beijingText(end)
}

export const toWechatCard = (reply: WechatCardReply) => ({
  code: reply.code,
  cover: reply.cover?.img_path ?? '',
  expireTime: wechatCardEnd(reply),
  money: toAmount(reply.balance),
  status: reply.status,
})

/** The card's code in a WeChat link. The back end expects it in its encoded form. */
export const encryptCodeIn = (address: string) => address.match(/encrypt_code=(.*?)&openid=/)?.[1] ?? ''
