import type { GivingStatus } from '../../src/studio/giftCard/records'
import { type Card, newCard } from './cards'
import type { Customer } from './customers'
import type { Order } from './orders'
import { RECHARGE_CODES } from './rechargeCodes'
import { DAY } from './times'

export interface Give {
  code: string
  card: Card
  giver: Customer
  receiver?: Customer
  title: string
  words: string
  /** Undefined until the giver confirms. */
  status?: GivingStatus
}

export function transferCard(give: Give, receiver: Customer, boundAt = Date.now()) {
  const { card, giver } = give
  giver.giftCards = giver.giftCards.filter(other => other !== card)
  receiver.giftCards.push(card)
  Object.assign(card, { giveStatus: 'received', giverName: giver.profile.name, boundAt })
  Object.assign(give, { status: 'received', receiver })
}

export interface CardOrder {
  orderNum: string
  buyer: Customer
  /** One entry per card. */
  items: { coverId: number; money: number }[]
  /** Created with the payment. */
  cards?: Card[]
}

export const GIVE_CODES = { open: 'OPEN2026', canceled: 'BACK2026', taken: 'GONE2026' }

/** `encryptCode` is encoded as in WeChat's own links. */
export const WECHAT_CARD = { encryptCode: 'qH7%2Bk2%2F9w%3D', code: 'WX20260300', money: 300, coverId: 601 }
export const WECHAT_CARD_LINK = `/#/giftCard/useWxCard?encrypt_code=${WECHAT_CARD.encryptCode}&openid=stand-in`

/** Fills the customers' wallets, and returns the chain's purchases and gifts. */
export function seedGiftCards(now: number, customers: Customer[], orders: Order[]) {
  const [xiaoman, suhe, xiaoyu, yiyi, heqing] = ['林小满', '苏禾', '周小雨', '顾一一', '何青'].map(name =>
    customers.find(({ profile }) => profile.name === name)!,
  )
  const gives: Give[] = []

  function addCard(owner: Customer, money: number, daysAgo: number, more: Partial<Card>) {
    const card = newCard(money, 'online_personal', { boundAt: now - daysAgo * DAY, ...more })
    owner.giftCards.push(card)
    return card
  }
  function give(code: string, giver: Customer, card: Card, outcome: Customer | 'giving' | 'canceled') {
    const words = '好久没见你拍照了。挑个好天气，去留一张现在的样子吧。'
    const made: Give = { code, card, giver, title: '送你青禾映礼品卡，快来拍照吧！', words }
    gives.push(made)
    if (typeof outcome === 'string') made.status = card.giveStatus = outcome
    else transferCard(made, outcome, card.boundAt)
  }

  const rule = '本卡为活动赠卡，不能与优惠券、加修券同时使用。'
  addCard(xiaoman, 100, 10, { coverId: 101 })
  const inUse = addCard(xiaoman, 300, 200, { balance: 120, channel: 'store', rule })
  for (const { giftMoney } of orders)
    if (giftMoney) giftMoney.parts = [{ card: inUse, amount: giftMoney.own }]
  addCard(xiaoman, 500, 380, { balance: 0, channel: 'business' })
  addCard(xiaoman, 200, 1200, { balance: 50, coverId: 401 })
  give('LIN1', xiaoman, addCard(xiaoman, 200, 3, { coverId: 201 }), 'giving')
  give('LIN2', xiaoman, addCard(xiaoman, 500, 150, { coverId: 301, balance: 0 }), xiaoyu)
  give('LIN3', suhe, addCard(suhe, 100, 40, { coverId: 601, balance: 80 }), xiaoman)
  give('LIN4', yiyi, addCard(yiyi, 200, 300, { coverId: 102, balance: 0 }), xiaoman)

  give(GIVE_CODES.open, suhe, addCard(suhe, 500, 1, { coverId: 602 }), 'giving')
  give(GIVE_CODES.canceled, xiaoyu, addCard(xiaoyu, 200, 90, { coverId: 103, balance: 0 }), 'canceled')
  give(GIVE_CODES.taken, suhe, addCard(suhe, 300, 120, { coverId: 501, balance: 0 }), yiyi)

  addCard(heqing, 300, 100, { channel: 'business' })
  addCard(heqing, 100, 20, { coverId: 104 })

  return {
    gives,
    orders: [] as CardOrder[],
    rechargeCodes: RECHARGE_CODES.map(card => ({ ...card, isUsed: false })),
    wechatCard: { createdAt: now - 5 * DAY, isUsed: false },
  }
}
