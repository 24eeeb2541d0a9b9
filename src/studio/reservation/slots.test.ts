import { expect, it } from 'vitest'
import { handleTimeNode } from './slots'

const NOON = new Date(2026, 11, 28, 12).getTime()
const slot = (hour: number, reserve = true) => ({
  timestamp: new Date(2026, 11, 28, hour).getTime() / 1000,
  time: `${hour}:00`,
  reserve,
})

it.each([
  ['one time is left', [slot(11), slot(13)], false],
  ['the last one begins right now', [slot(12), slot(13, false)], true],
  ['there is none', [], true],
])('when %s, the day is full: %s', (_, reservationList, full) => {
  const days = handleTimeNode([{ date: '2026-12-28', reservationList }], NOON)
  expect(days['2026-12-28'].full).toBe(full)
})
