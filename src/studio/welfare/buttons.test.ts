import { expect, it } from 'vitest'
import { exchangeButton, exchangedButton } from './buttons'

const reward = { points: 300, stock: 3, units: 3, isOffered: true, isSubscribed: false }
const soldOut = { ...reward, stock: 2 }

it.each([
  ['纪念值兑换', 'exchange', {}],
  ['纪念值兑换', 'exchange', { reward: { ...reward, stock: -1 } }],
  ['纪念值不足', undefined, { points: 299 }],
  ['订阅到货通知', 'subscribe', { reward: soldOut, points: 0 }],
  ['已订阅', undefined, { reward: { ...soldOut, isSubscribed: true } }],
  ['福利被抢光了哦', undefined, { reward: soldOut, inShell: true }],
  ['暂无资格兑换此福利', undefined, { reward: { ...soldOut, isOffered: false } }],
  ['暂时不可兑换', undefined, { reward: undefined }],
  ['兑换中...', undefined, { reward: undefined, sending: 'exchange' }],
  ['订阅中...', undefined, { reward: soldOut, sending: 'subscribe' }],
  // the member has taken the last piece
  ['兑换成功', undefined, { reward: soldOut, succeeded: 'exchange' }],
  ['订阅成功', undefined, { reward: soldOut, succeeded: 'subscribe' }],
] as const)('the button of a reward: %s', (text, request, situation) => {
  expect(exchangeButton({ reward, points: 300, inShell: false, ...situation })).toEqual({ text, request })
})

const use = (to: string, mark?: string) => ({ text: '去使用', to, mark })

it.each([
  [{ type: 'entity' }, { text: '填写地址', to: 'address', isDetail: false }],
  [
    { type: 'entity', status: 'used' },
    { text: '查看信息', to: 'address', isDetail: true },
  ],
  [{ type: 'entity', status: 'expired' }, undefined],
  [{ status: 'used' }, undefined],
  [{ type: 'other', brand: 'show_pic' }, use('partner')],
  [{ type: 'retail', storeType: 'family' }, use('pickUp')],
  [{ brand: 'show_pic', storeType: 'gold' }, use('miniProgram')],
  [{ storeType: 'family' }, use('miniProgram')],
  [{ storeType: 'gold' }, use('catalogue', 'zeva_gold')],
  [{ storeType: 'kids' }, use('catalogue', 'family')],
  [{ storeType: undefined }, use('catalogue', 'zeva_blue')],
] as const)('the button of an exchanged reward: %j', (record, button) => {
  const coupon = { type: 'coupon', status: 'unused', brand: 'zeva', storeType: 'blue' } as const
  expect(exchangedButton({ ...coupon, ...record })).toEqual(button)
})
