import { ApiError } from '@/core/apiError'
import { listOf } from '@/core/replies'
import { get, post } from '@/core/request'
import type { BuyerInfo } from './purchase'
import {
  type FaceValuesReply,
  type GiftCardReply,
  type GiftCardStatus,
  type GiveReply,
  type OrderCardReply,
  type SeriesReply,
  toCatalogue,
  toFaceValues,
  toGiftCard,
  toGivenCardDetail,
  toOrderCard,
  type TopicReply,
  toTopic,
  toWechatCard,
  type WechatCardReply,
} from './records'

const CARDS = '/appointment_platform/preferential/gift_card'
const WECHAT = '/zeva_product/user/gift_card'

export const fetchGiftCardList = (type: GiftCardStatus) =>
  get<GiftCardReply[] | undefined>(`${CARDS}/own_list`, {
    type,
    sortField: 'stop_usage',
    sortDirection: 'asc',
  }).then(cards => listOf(cards, card => toGiftCard(type, card)))

/** Returns the message for the customer. */
export const bindGiftCard = (code: string) => post<string>(`${CARDS}/chargeNew`, { giftCardCode: code })

export const fetchGiftCardTopicsList = ({ page = 1, pageSize = 100 } = {}) =>
  get<SeriesReply[] | undefined>(`${CARDS}/get_list`, { page, pageSize }).then(toCatalogue)

export const fetchGiftCardTopicDetail = (id: number) =>
  get<TopicReply>(`${CARDS}/get_topic_list`, { topicId: id }).then(toTopic)

export const fetchGiftCardAmount = () =>
  get<FaceValuesReply>(`${CARDS}/get_gift_card_face_value_config`).then(toFaceValues)

export const buyGiftCard = (order: {
  payMoney: number
  cardItem: { coverId: number; count: number; money: number }[]
  extend: BuyerInfo
}) => post<{ orderNum: string }>(`${CARDS}/buy`, order).then(({ orderNum }) => orderNum)

/** Rejects while the order is unpaid, also if the reply is null. An empty list: the cards follow a little later. */
export const fetchGiftCardOrder = (orderNum: string) =>
  get<OrderCardReply[] | undefined>(`${CARDS}/order_detail`, { orderNum }).then(cards => {
    if (!cards) throw new ApiError('订单还没有支付', 0, true)
    return listOf(cards, toOrderCard)
  })

export interface Greeting {
  title: string
  words: string
}

export const generateGiveCardCode = (id: number, greeting: Greeting) =>
  post<{ code: string }>(`${CARDS}/give`, { giftCardId: id, ...greeting }).then(({ code }) => code)

export const confirmGivenCard = (code: string, greeting: Greeting) =>
  post<void>(`${CARDS}/confirm_give`, { code, ...greeting })

export const cancelGivenGiftCard = (id: number) => post<void>(`${CARDS}/cancel_give`, { giftCardId: id })

export const getGivenCardInfo = (code: string) =>
  get<GiveReply>(`${CARDS}/give_detail`, { code }).then(toGivenCardDetail)

export const confirmReceiveCard = (code: string) => post<void>(`${CARDS}/receive_give`, { code })

/** Returns the query for `fetchWXCardInfo`. */
export const fetchWXCardCode = (encryptCode: string) =>
  get<object>(`${WECHAT}/wechat_card_code`, { encrypt_code: encryptCode, scene: 'zeva' })

export const fetchWXCardInfo = (query: object) =>
  get<WechatCardReply>(`${WECHAT}/preview`, query).then(toWechatCard)

export const bindWXCard = (code: string) =>
  post<boolean | undefined>(`${WECHAT}/bind/wechat`, { code, scene: 'zeva' }).then(Boolean)
