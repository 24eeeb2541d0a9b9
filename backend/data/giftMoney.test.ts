import { expect, it } from 'vitest'
import { newCustomer } from './customers'
import { newCard } from './cards'
import { giftMoneyOf, returnGiftMoney, spendGiftMoney } from './giftMoney'
import { DAY } from './times'

it('uses cards that expire first, pays the whole amount or nothing, and refunds to the same cards', () => {
  const endingIn = (days: number) => ({ endsAt: Date.now() + days * DAY })
  const customer = newCustomer(1, '13800000001')
  customer.giftCards = [
    newCard(100, 'store', endingIn(30)),
    newCard(100, 'business', endingIn(20)),
    newCard(100, 'store', endingIn(10)),
    newCard(100, 'store', endingIn(-1)),
    newCard(100, 'online_personal', { ...endingIn(5), giveStatus: 'giving' }),
  ]

  expect(() => spendGiftMoney(customer, 300.01)).toThrow('礼品卡余额不足')
  expect(() => spendGiftMoney(customer, 200.01, { ownOnly: true })).toThrow('企业礼品卡')
  const paid = spendGiftMoney(customer, 130.1)
  expect(paid).toMatchObject({ own: 100, corporate: 30.1 })
  expect(customer.giftCards.map(({ balance }) => balance)).toEqual([100, 69.9, 0, 100, 100])
  expect(giftMoneyOf(customer)).toEqual({ own: 100, corporate: 69.9 })

  returnGiftMoney(customer, paid, { amount: 110, isRefund: true })
  expect(customer.giftCards.map(({ balance }) => balance)).toEqual([100, 79.9, 100, 100, 100])
  expect(customer.giftCards.map(card => !!card.isRefunded)).toEqual([false, true, true, false, false])
})

it('returns money to a new card when the old one has expired', () => {
  const customer = newCustomer(1, '13800000001')
  const card = newCard(100, 'business')
  customer.giftCards = [card]
  const paid = spendGiftMoney(customer, 60)
  card.endsAt = Date.now() - DAY
  returnGiftMoney(customer, paid)
  expect(card.balance).toBe(40)
  expect(giftMoneyOf(customer)).toEqual({ own: 0, corporate: 60 })
})
