import { beijingDay, beijingMoment } from '../../src/core/time'
import { addDays, weekday } from '../../src/studio/reservation/days'

export { beijingDay as dateText, beijingText as timeText } from '../../src/core/time'

export const MINUTE = 60_000
export const HOUR = 60 * MINUTE
export const DAY = 24 * HOUR

export const yearOf = (time: string) => parseInt(time)

/** An hour of the day, `days` from now. */
export const dayAt = (now: number, days: number, hour: number) =>
  beijingMoment(beijingDay(now)) + days * DAY + hour * HOUR

/** The first such weekday (0 is Sunday) at least this many days ahead. */
export function nextWeekday(day: number, atLeast = 1, now = Date.now()) {
  const first = addDays(beijingDay(now), atLeast)
  return addDays(first, (day - weekday(first) + 7) % 7)
}
