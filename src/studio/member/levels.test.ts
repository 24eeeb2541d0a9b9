import { expect, it } from 'vitest'
import { levelTip } from './levels'

const missing = { growth: 3562, purchases: 2 }

it.each([
  ['v1', 'v2', missing, '您已达到该等级'],
  ['v2', 'v2', missing, '还需3562成长值或2次消费升级至圈内人'],
  ['v3', 'v2', missing, '还需3562成长值或2次消费升级至此等级'],
  ['v3', 'v4', missing, '您已达到该等级'],
  ['v4', 'v4', missing, '您已达到最高等级'],
  ['v1', 'v1', {}, ''],
] as const)('the note on the %s card for a %s member', (card, own, missing, tip) => {
  expect(levelTip(card, own, missing)).toBe(tip)
})
