import dayjs from 'dayjs'

export const MINUTE = 60_000
export const DAY = 24 * 60 * MINUTE

/** A moment as the services write it: "2026-12-26 10:00:00". */
export const timeText = (moment: number) => dayjs(moment).format('YYYY-MM-DD HH:mm:ss')

export const dateText = (moment: number) => dayjs(moment).format('YYYY-MM-DD')

/** The given hour of the day that lies so many days from now. */
export const dayAt = (now: number, days: number, hour: number) =>
  dayjs(now).add(days, 'day').startOf('day').add(hour, 'hour').valueOf()

/** The first such day of the week (0 is Sunday) that lies at least so many days ahead. */
export function nextWeekday(weekday: number, atLeast = 1, now = Date.now()) {
  const first = dayjs(now).add(atLeast, 'day')
  return dateText(first.add((weekday - first.day() + 7) % 7, 'day').valueOf())
}
