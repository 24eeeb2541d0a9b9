import { sumMoney } from '../../src/core/money'
import type {
  FaceValuesReply,
  OrderCardReply,
  SeriesReply,
  TopicReply,
} from '../../src/studio/giftCard/records'
import { coverBy, FACE_VALUES, SERIES, TOPICS } from '../data/giftCardCatalogue'
import { customerOf, Refusal, type Replies } from '../reply'

const CARDS = '/appointment_platform/preferential/gift_card'

export const giftCardShop: Replies = {
  [`GET ${CARDS}/get_list`]: (): SeriesReply[] =>
    SERIES.map(({ id, title, topics }, index) => ({
      giftCardSeriesId: id,
      giftCardSeriesSequence: SERIES.length - index,
      giftCardTitle: title,
      giftCardTopics: topics.map(toTopicReply),
    })),
  [`GET ${CARDS}/get_topic_list`]: ({ data }): TopicReply => {
    const topic = TOPICS.find(({ id }) => id === Number(data.topicId))
    if (!topic) throw new Refusal('没有找到这款礼品卡')
    return toTopicReply(topic)
  },
  [`GET ${CARDS}/get_gift_card_face_value_config`]: (): FaceValuesReply => FACE_VALUES,

  [`POST ${CARDS}/buy`]: call => {
    const buyer = customerOf(call)
    const { cardItem = [], payMoney, extend = {} } = call.data
    const items = (cardItem as Item[]).flatMap(cardsOf)
    const total = sumMoney(...items.map(({ money }) => money))
    if (!total || total !== payMoney) throw new Refusal('支付金额不正确')
    if (total > 50_000) throw new Refusal('单笔金额不能超过50000元')
    if (total >= 10_000 && !(extend.userName && extend.userIdentity && extend.userPhone))
      throw new Refusal('请填写购卡人信息')

    const { orders } = call.chain.giftCards
    const orderNum = `GC${20_260_001 + orders.length}`
    orders.push({ orderNum, buyer, items })
    return { orderNum }
  },
  [`GET ${CARDS}/order_detail`]: (call): OrderCardReply[] => {
    const customer = customerOf(call)
    const order = call.chain.giftCards.orders.find(({ orderNum }) => orderNum === call.data.orderNum)
    if (order?.buyer !== customer) throw new Refusal('没有找到这个订单')
    if (!order.cards) throw new Refusal('订单还没有支付')
    return order.cards.map(({ id, money, coverId }) => ({
      giftCardId: id,
      giftCardCode: `E${id}`,
      giftCardImgPath: coverBy(coverId)?.picture,
      giftCardMoney: money,
      giftCardStatus: 'used',
      giftCardTitle: coverBy(coverId)?.title,
    }))
  },
}

interface Item {
  coverId: number
  count: number
  money: number
}

const isBetween = (value: number, least: number, most: number) =>
  Number.isInteger(value) && value >= least && value <= most

function cardsOf({ coverId, count, money }: Item) {
  if (!coverBy(coverId)) throw new Refusal('请选择卡面')
  if (!isBetween(money, FACE_VALUES.faceValueMin, FACE_VALUES.faceValueMax)) throw new Refusal('面值不正确')
  if (!isBetween(count, 1, 50)) throw new Refusal('购买数量不正确')
  return Array.from({ length: count }, () => ({ coverId, money }))
}

const toTopicReply = ({ id, title, covers }: (typeof TOPICS)[number]): TopicReply => ({
  giftCardTopicId: id,
  giftCardTopicTitle: title,
  giftCardTopicImgPath: covers[0].picture,
  giftCardCovers: covers.map((cover, index) => ({
    giftCardCoverId: cover.id,
    giftCardTopicId: id,
    giftCardCoverTitle: cover.title,
    giftCardCoverImgPath: cover.picture,
    giftCardCoverSequence: covers.length - index,
  })),
})
