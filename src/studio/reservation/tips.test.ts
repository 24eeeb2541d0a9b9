import { expect, it } from 'vitest'
import { changeFeeTip, feeTip } from './tips'

const NOW = Date.parse('2026-12-26T14:00:00+08:00')
const SOON = '2026-12-27 14:00:00'
const LATER = '2026-12-27 14:30:00'

it('a new booking up to 24 hours ahead shows the fee, in Beijing time', () => {
  expect([feeTip(SOON, NOW), feeTip(LATER, NOW)]).toEqual([expect.stringContaining('15%'), ''])
})

it.each([
  [LATER, SOON, true, /^当前预约/],
  [LATER, LATER, false, /^$/],
  [LATER, LATER, true, /^原订单/],
  [SOON, LATER, false, /^原订单/],
  [SOON, SOON, true, /^$/],
])(
  'changing from %s to %s, with the fee already due: %s, shows %s',
  (reserveTime, time, commissionTag, text) => {
    expect(changeFeeTip({ reserveTime, commissionTag }, time, NOW)).toMatch(text)
  },
)
