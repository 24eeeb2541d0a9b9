import { GIVE_CODES, WECHAT_CARD, WECHAT_CARD_LINK } from '../data/giftCards'
import type { Tour } from './sections'

export const giftCardTour: Tour = {
  title: 'Gift cards (林小满 has one in every state, 陈大川 has none)',
  rows: ({ giftCards }) => [
    ...giftCards.rechargeCodes.map(({ code, money, isUsed }) => ({
      what: `A recharge code for ${money} yuan${isUsed ? ' (used)' : ''}`,
      value: code,
    })),
    ...Object.entries(GIVE_CODES).map(([state, code]) => ({
      what: "A friend's gift",
      value: state,
      link: `/#/giftCard/receive/${code}`,
    })),
    { what: 'A card held in WeChat', value: `${WECHAT_CARD.money} yuan`, link: WECHAT_CARD_LINK },
  ],
}
