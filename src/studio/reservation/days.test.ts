import { expect, it } from 'vitest'
import { addDays, dayAndTime, stripStart, stripStartForOrder } from './days'

const TODAY = '2026-12-26'

it.each([
  [10, 10],
  [76, 76],
  [85, 76],
])('a day picked %i days ahead starts the strip %i days ahead', (picked, start) => {
  expect(stripStart(addDays(TODAY, picked), TODAY)).toBe(addDays(TODAY, start))
})

it.each([
  [13, 0],
  [14, 14],
])('an order %i days ahead starts the strip %i days ahead', (day, start) => {
  expect(stripStartForOrder(addDays(TODAY, day), TODAY)).toBe(addDays(TODAY, start))
})

it.each([
  ['2026-12-28 14:00:00', '2026-12-28', '14:00'],
  ['2026-12-28', '2026-12-28', ''],
  ['2026-02-30 14:00', '', ''],
  ['tomorrow', '', ''],
])('splits "%s" into the day "%s" and the time "%s"', (text, date, time) => {
  expect(dayAndTime(text)).toEqual({ date, time })
})
