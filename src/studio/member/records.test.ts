import { expect, it } from 'vitest'
import { levelProgress, toWelfareRights, type WelfareRightReply } from './records'

const rules = [0, 100, 200, 400].map(exp => ({ exp, consumeNum: exp / 100 }))

it.each([
  ['the own level: progress to the next one', 'v2', { current: 150, next: 200, need: 50, percent: 0.75 }],
  ['another level: progress to that level', 'v4', { current: 150, next: 400, need: 250, percent: 0.38 }],
  ['a level without requirements', 'v1', { current: 150, next: 0, need: -150, percent: 0 }],
] as const)('%s', (_, level, progress) => {
  expect(levelProgress({ level: 'v2', baseIntegral: 150 }, rules, level, 'growth')).toEqual(progress)
})

it('has no progress until the rules are loaded', () => {
  expect(levelProgress({ level: 'v2' }, [], 'v2', 'purchases')).toBeUndefined()
})

it('sorts rights by importance, and the later one first among equals', () => {
  const rights = [3, 1, 3].map((sort, index) => ({ welfareId: index, sort, extend: {} }) as WelfareRightReply)
  expect(toWelfareRights(rights).map(right => right.id)).toEqual([2, 0, 1])
})
