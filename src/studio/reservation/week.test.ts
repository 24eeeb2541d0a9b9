import { expect, it } from 'vitest'
import { bookingWindow, hasLaterWeek, visibleWeek } from './week'

const shoot = bookingWindow('2026-12-26')
const viewing = bookingWindow('2026-12-26', '2026-12-20 15:00:00')

it.each([
  [shoot, '2026-12-26', '2026-12-26', '2027-01-01', true],
  [shoot, '2027-03-23', '2027-03-20', '2027-03-26', false],
  [viewing, '2027-01-18', '2027-01-18', '2027-01-24', true],
  [viewing, '2027-01-25', '2027-01-19', '2027-01-25', false],
])(
  'in %o, the week of %s lasts from %s to %s, with a later week: %s',
  (window, day, first, last, hasLater) => {
    const week = visibleWeek(day, window)
    expect([week[0], week[6], hasLaterWeek(week, window)]).toEqual([first, last, hasLater])
  },
)
