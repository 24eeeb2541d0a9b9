import { expect, it } from 'vitest'
import {
  encryptCodeIn,
  giftCardMapByType,
  type GiftCardReply,
  toCatalogue,
  toGiftCard,
  toWechatCard,
} from './records'

const card = (changes: Partial<GiftCardReply>, list: 'all' | 'given' = 'all') =>
  toGiftCard(list, {
    giftCardId: 1,
    status: 'used',
    money: '100.00',
    balance: 100,
    orderBuyChannel: 'online_personal',
    userName: '受赠人',
    oldUserName: '赠送人',
    ...changes,
  })

it.each<[string, Partial<GiftCardReply>, string, boolean]>([
  ['untouched', {}, 'buy', true],
  ['taken back', { giveStatus: 'canceled' }, 'buy', true],
  ['partly spent', { balance: 60 }, 'buy', false],
  ['refunded', { refundId: 7 }, 'buy', false],
  ['from a store', { orderBuyChannel: 'store' }, 'buy', false],
  ['spent', { balance: '0.00' }, 'used', false],
  ['being given', { giveStatus: 'giving', balance: 0 }, 'giving', false],
  ['received', { giveStatus: 'received' }, 'received', true],
  ['received and spent', { giveStatus: 'received', balance: 0 }, 'received', false],
  ['expired while being given', { status: 'expired', giveStatus: 'giving' }, 'expired', false],
])('tells the state of a card that is %s', (_, changes, status, canGiven) => {
  expect(card(changes)).toMatchObject({ status, canGiven })
})

it('a received card names the giver, a given card the receiver', () => {
  const received = { giveStatus: 'received' } as const
  expect(card(received)).toMatchObject({ fromUser: '赠送人', toUser: '' })
  expect(card(received, 'given')).toMatchObject({ fromUser: '', toUser: '受赠人', canGiven: false })
})

it('groups cards by state, sorted by date with the newest first, and undated cards before them', () => {
  const groups = giftCardMapByType([
    card({ giftCardId: 1, bindAt: '2025-01-01 10:00:00' }),
    card({ giftCardId: 2, bindAt: '2025-03-01 10:00:00', giveStatus: 'received', balance: 0 }),
    card({ giftCardId: 3, bindAt: '2025-02-01 10:00:00', status: 'frozen' }),
    card({ giftCardId: 4 }),
    card({ giftCardId: 5, bindAt: 'unknown', giveStatus: 'received' }),
    card({ giftCardId: 6, bindAt: '2025-01-01 10:00:00' }, 'given'),
  ])
  const ids = Object.entries(groups).map(([status, cards]) => [status, cards.map(({ id }) => id)])
  expect(Object.fromEntries(ids)).toEqual({
    all: [4, 5, 2, 3, 1, 6],
    buy: [4, 1],
    used: [2],
    giving: [],
    given: [6],
    received: [5, 2],
    expired: [],
  })
})

it('sorts series and covers by descending sequence, and leaves out a series without topics', () => {
  const giftCardCovers = [1, 5, 5].map((giftCardCoverSequence, giftCardCoverId) => ({
    giftCardCoverId,
    giftCardCoverSequence,
    giftCardTopicId: 1,
  }))
  const giftCardTopics = [{ giftCardTopicId: 1, giftCardCovers }]
  const catalogue = toCatalogue([
    { giftCardSeriesId: 1, giftCardSeriesSequence: 3, giftCardTopics },
    { giftCardSeriesId: 2, giftCardSeriesSequence: 9 },
    { giftCardSeriesId: 3, giftCardSeriesSequence: 7, giftCardTopics },
  ])
  expect(catalogue.map(({ id }) => id)).toEqual([3, 1])
  expect(catalogue[0].topics[0].covers.map(({ id }) => id)).toEqual([1, 2, 0])
})

it.each([
  [{ created_at: '2024-05-06 07:08:09', stop_usage: '2030-01-01' }, '2030-01-01'],
  [{ created_at: '2024-05-06 07:08:09', stop_usage: '' }, '2027-05-06 07:08:09'],
  [{ created_at: '2024-02-29 10:00:00' }, '2027-03-01 10:00:00'],
  [{}, ''],
])('a WeChat card with %o expires at "%s"', (dates, end) => {
  expect(toWechatCard({ code: 'A', ...dates }).expireTime).toBe(end)
})

it.each([
  ['?encrypt_code=a%2Bb+c=&openid=1&openid=2#/giftCard/useWxCard', 'a%2Bb+c='],
  ['#/giftCard/useWxCard?openid=1&encrypt_code=abc', ''],
])('reads the code in %s without decoding it', (address, code) => {
  expect(encryptCodeIn(address)).toBe(code)
})
