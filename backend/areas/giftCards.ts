import { randomBytes } from 'node:crypto'
import type { GiftCardReply, GiveReply, WechatCardReply } from '../../src/studio/giftCard/records'
import { coverBy } from '../data/giftCardCatalogue'
import { transferCard, WECHAT_CARD } from '../data/giftCards'
import { byEnd, type Card, isExpired, newCard } from '../data/cards'
import { timeText } from '../data/times'
import { type Call, customerOf, Refusal, type Replies } from '../reply'

const CARDS = '/appointment_platform/preferential/gift_card'
const WECHAT = '/zeva_product/user/gift_card'

/** The customer's gift cards: holding, binding and giving. `giftCardShop.ts` sells them. */
export const giftCards: Replies = {
  [`GET ${CARDS}/own_list`]: (call): GiftCardReply[] => {
    const customer = customerOf(call)
    if (call.data.type !== 'given') return byEnd(customer.giftCards).map(toCardReply)
    return call.chain.giftCards.gives
      .filter(({ giver, receiver }) => giver === customer && receiver)
      .map(({ card, receiver }) => ({ ...toCardReply(card), balance: 0, userName: receiver?.profile.name }))
  },

  [`POST ${CARDS}/chargeNew`]: call => {
    const customer = customerOf(call)
    const printed = call.chain.giftCards.rechargeCodes.find(({ code }) => code === call.data.giftCardCode)
    if (!printed) throw new Refusal('充值码不正确，请核对后再试')
    if (printed.isUsed) throw new Refusal('这个充值码已经使用过了')
    printed.isUsed = true
    customer.giftCards.push(newCard(printed.money, 'store'))
    return `成功绑定${printed.money}元礼品卡`
  },

  [`POST ${CARDS}/give`]: call => {
    const { giftCardId, title, words } = call.data
    const giver = customerOf(call)
    const card = giver.giftCards.find(({ id }) => id === giftCardId)
    if (!card) throw new Refusal('没有找到这张礼品卡')
    requireGiveable(card)
    const code = randomBytes(8).toString('hex')
    call.chain.giftCards.gives.push({ code, card, giver, title, words })
    return { code }
  },
  [`POST ${CARDS}/confirm_give`]: call => {
    const give = giveOf(call)
    if (give.giver !== customerOf(call)) throw new Refusal('这不是您的礼品卡')
    if (give.status !== 'giving') requireGiveable(give.card)
    Object.assign(give, { title: call.data.title, words: call.data.words })
    give.status = give.card.giveStatus = 'giving'
    return true
  },
  [`POST ${CARDS}/cancel_give`]: call => {
    const customer = customerOf(call)
    const give = call.chain.giftCards.gives.find(
      ({ card, giver, status }) =>
        card.id === call.data.giftCardId && giver === customer && status === 'giving',
    )
    if (!give) throw new Refusal('这张礼品卡不在赠送中')
    give.status = give.card.giveStatus = 'canceled'
    return true
  },
  [`GET ${CARDS}/give_detail`]: (call): GiveReply => {
    const { card, giver, receiver, title, words, status } = giveOf(call)
    if (!status) throw new Refusal(UNCONFIRMED)
    return {
      giftCardMoney: card.money.toFixed(2),
      giftCardStopUsage: timeText(card.endsAt),
      giftCardCoverImgPath: coverBy(card.coverId)?.picture,
      giveStatus: status,
      giveUserId: String(giver.userId),
      userName: giver.profile.name,
      receiveUserId: receiver && String(receiver.userId),
      title,
      words,
    }
  },
  [`POST ${CARDS}/receive_give`]: call => {
    const receiver = customerOf(call)
    const give = giveOf(call)
    if (give.giver === receiver) throw new Refusal('不能领取自己赠送的礼品卡')
    if (give.status !== 'giving') throw new Refusal(give.status ? ENDED[give.status] : UNCONFIRMED)
    transferCard(give, receiver)
    return true
  },

  [`GET ${WECHAT}/wechat_card_code`]: ({ data }) => {
    if (data.encrypt_code !== WECHAT_CARD.encryptCode) throw new Refusal(NO_WECHAT_CARD)
    return { code: WECHAT_CARD.code, card_id: 'stand-in' }
  },
  [`GET ${WECHAT}/preview`]: (call): WechatCardReply => {
    const { createdAt, isUsed } = wechatCardOf(call)
    return {
      code: WECHAT_CARD.code,
      cover: { img_path: coverBy(WECHAT_CARD.coverId)?.picture },
      created_at: timeText(createdAt),
      balance: WECHAT_CARD.money,
      status: isUsed ? 'used' : 'unused',
    }
  },
  [`POST ${WECHAT}/bind/wechat`]: call => {
    const customer = customerOf(call)
    const held = wechatCardOf(call)
    if (held.isUsed) throw new Refusal('这张卡已经充值过了')
    held.isUsed = true
    const { money, coverId } = WECHAT_CARD
    customer.giftCards.push(newCard(money, 'personal', { coverId, boundAt: held.createdAt }))
    return true
  },
}

const UNCONFIRMED = '好友还没有确认赠送，请稍后再试'
const ENDED = { canceled: '好友已经取消了赠送', received: '礼品卡已经被领取了' }
const NO_WECHAT_CARD = '没有找到这张微信礼品卡'

const toCardReply = (card: Card): GiftCardReply => ({
  giftCardId: card.id,
  giftCardCoverId: card.coverId,
  giftCardCoverImg: coverBy(card.coverId)?.picture ?? '',
  money: card.money,
  balance: card.balance.toFixed(2),
  stopUsage: timeText(card.endsAt),
  status: isExpired(card) ? 'expired' : 'used',
  giveStatus: card.giveStatus ?? '',
  oldUserName: card.giverName,
  refundId: card.isRefunded ? card.id : undefined,
  bindAt: timeText(card.boundAt),
  orderBuyChannel: card.channel,
  isAttachOtherCoupon: !card.rule,
  isAttachRepairCoupon: !card.rule,
  description: card.rule,
})

function requireGiveable(card: Card) {
  const isFree = !card.giveStatus || card.giveStatus === 'canceled'
  const isUntouched = card.balance === card.money && !card.isRefunded
  if (!isFree || card.channel !== 'online_personal' || !isUntouched || isExpired(card))
    throw new Refusal('这张礼品卡不能赠送')
}

function giveOf({ chain, data }: Call) {
  const give = chain.giftCards.gives.find(({ code }) => code === data.code)
  if (!give) throw new Refusal('没有找到这份礼物')
  return give
}

function wechatCardOf({ chain, data }: Call) {
  if (data.code !== WECHAT_CARD.code) throw new Refusal(NO_WECHAT_CARD)
  return chain.giftCards.wechatCard
}
