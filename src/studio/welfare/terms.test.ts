import { expect, it } from 'vitest'
import type { WelfareTerms, WelfareType } from './records'
import { termRows } from './terms'

it.each<[WelfareType, WelfareTerms, string[]]>([
  ['entity', {}, []],
  ['coupon', { brand: 'zeva', store_type: 'blue' }, ['适用品牌 青禾映照相馆']],
  ['coupon', { brand: 'zeva', store_type: 'gold' }, ['适用品牌 青禾映大师']],
  ['coupon', { brand: 'zeva' }, ['适用品牌 青禾映照相馆、青禾映大师']],
  ['coupon', { brand: 'zeva', store_type: 'kids' }, ['适用品牌 青禾映儿童']],
  ['coupon', { brand: 'zeva', store_type: 'new' }, ['适用品牌 青禾映大师']],
  ['coupon', { brand: 'family' }, ['适用品牌 青禾映家庭']],
  ['coupon', { brand: 'dorve' }, ['适用品牌 澜序摄影']],
  ['coupon', { brand: 'show_pic', exchange_crowd: { type: 'unknown' } }, []],
  [
    'coupon',
    { valid_period_type: 'receive_after', valid_period_receive_after: 30 },
    ['有效期 领取后30天内有效'],
  ],
  ['coupon', { valid_period_type: 'cycle', valid_period_receive_cycle: 'month' }, ['有效期 当月有效']],
  [
    'other',
    { valid_period_type: 'receive_after', valid_period_receive_expired_time: '2027-03-31' },
    ['有效期 领取后至2027-03-31有效'],
  ],
  [
    'retail',
    {
      exchange_crowd: { type: 'all' },
      cycle_exchange_type: 'month',
      cycle_every: 1,
      cycle_exchange_quantity: 1,
    },
    ['兑换人群 全部会员', '兑换次数限制 每月可兑换1次'],
  ],
  [
    'retail',
    {
      exchange_crowd: { type: 'people_group_pack', people_group_pack_name: ['圈内人', '艺术家'] },
      cycle_exchange_type: 'day',
      cycle_every: 3,
      cycle_exchange_quantity: 2,
    },
    ['兑换人群 圈内人，艺术家', '兑换次数限制 每3天可兑换2次'],
  ],
])('the terms of a reward of type %s: %j', (type, terms, rows) => {
  const [kind, ...others] = termRows({ type, terms })
  expect(kind.label).toBe('福利类型')
  expect(others.map(({ label, text }) => `${label} ${text}`)).toEqual(rows)
})
