import { expect, it } from 'vitest'
import { aroundCount } from './records'

it.each([
  ['已完成2次拍摄', '已完成', '次拍摄'],
  ['已完成2次，还差12次', '已完成', '次，还差12次'],
  ['已完成的拍摄：', '已完成的拍摄：', ''],
])('splits "%s" around the count', (text, before, after) => {
  expect(aroundCount({ text, count: 2 })).toEqual({ before, after })
})
