import { expect, it } from 'vitest'
import { round2, sumMoney } from './money'

it.each([
  [1.005, 1.01],
  [-1.005, -1.01],
  [1.0049, 1],
  [8.345, 8.35],
  [299, 299],
])('rounds %d to %d', (amount, rounded) => {
  expect(round2(amount)).toBe(rounded)
})

it('adds amounts without rounding errors', () => {
  expect(sumMoney(0.1, 0.2, 1.005)).toBe(1.31)
  expect(sumMoney()).toBe(0)
})
