import { expect, it } from 'vitest'
import { claimable, type CompanyBenefit, offered, vouchersOf } from './records'

const item = (
  name: string,
  create_log_id: number | null,
  more: Partial<CompanyBenefit> = {},
): CompanyBenefit => ({
  type: 'coupon',
  name,
  title: name,
  money: 100,
  create_log_id,
  hidden: null,
  bindId: null,
  ...more,
})
const voucher = (name: string, bindId: number | null) => item(name, 9, { type: 'ds_repair', bindId })
const names = (list: CompanyBenefit[]) => list.map(({ name }) => name).join('')

it.each([
  ['without vouchers', [voucher('v', 1), item('a', 1)], 'a', 'a'],
  ['a benefit without `create_log_id` cannot be claimed', [item('a', null), item('b', 2)], 'b', 'ab'],
  ['a benefit replaces another one', [item('a', 1), item('b', 2), item('c', 3, { hidden: 1 })], 'abc', 'cb'],
  [
    'it does not replace one with `still_remain`',
    [item('a', 1, { still_remain: true }), item('c', 3, { hidden: 1 })],
    'ac',
    'a',
  ],
  ['it does not replace a later one', [item('c', 3, { hidden: 1 }), item('a', 1)], 'ca', 'a'],
])('claimable and offered: %s', (_, list, toClaim, toOffer) => {
  expect([names(claimable(list)), names(offered(list))]).toEqual([toClaim, toOffer])
})

it.each([
  [1, 'vx'],
  [3, ''],
  [null, ''],
])('a benefit with the `bindId` %s has the vouchers "%s"', (bindId, expected) => {
  const benefit = item('a', 1, { bindId })
  const list = [benefit, voucher('v', 1), voucher('w', 2), voucher('x', 1), voucher('y', null)]
  expect(names(vouchersOf(benefit, list))).toBe(expected)
})
