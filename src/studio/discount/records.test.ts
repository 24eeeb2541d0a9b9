import { expect, it } from 'vitest'
import { beijingMoment } from '@/core/time'
import { isInEffect } from './records'

const [before, after] = ['2026-03-01 00:00:00', '2026-03-31 23:59:59']

it.each([
  [before, after, true],
  [after, after, false],
  [before, before, false],
  [before, undefined, false],
  [undefined, after, false],
])('a discount from %s until %s on 8 March: %s', (discountStartTime, discountEndTime, expected) => {
  const now = beijingMoment('2026-03-08')
  expect(isInEffect({ discountStartTime, discountEndTime }, now)).toBe(expected)
})
