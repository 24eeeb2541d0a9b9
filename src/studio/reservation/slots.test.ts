import { expect, it } from 'vitest'
import { beijingMoment } from '@/core/time'
import { handleTimeNode } from './slots'

const NOON = beijingMoment('2026-12-28 12:00')
const slot = (hour: number, reserve = true) => ({
  timestamp: beijingMoment(`2026-12-28 ${hour}`) / 1000,
  time: `${hour}:00`,
  reserve,
})

it.each([
  ['one time is left', [slot(11), slot(13)], false],
  ['the last free time begins right now', [slot(12), slot(13, false)], true],
  ['there are no times', [], true],
])('when %s, the day is full: %s', (_, reservationList, full) => {
  const days = handleTimeNode([{ date: '2026-12-28', reservationList }], NOON)
  expect(days['2026-12-28'].full).toBe(full)
})
