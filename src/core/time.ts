// Dates are worked out and written with Day.js. These few do without it, so that the start does, too.

/** "2026-12-26 10:00:00" or only its date, as local time; iOS web views do not read this form themselves. */
export function parseTime(text: string) {
  const [year, month, day, hour = 0, minute = 0, second = 0] = text.split(/\D+/).map(Number)
  return new Date(year, month - 1, day, hour, minute, second)
}

/** "2026-12-26 10:00:00" as "2026.12.26". */
export const dottedDate = (text: string) => text.split(' ')[0].replaceAll('-', '.')

// The back end writes Beijing time, wherever the customer is.
const BEIJING_MINUTES = 8 * 60

export const isBeijingTimezone = () => new Date().getTimezoneOffset() === -BEIJING_MINUTES

const inBeijing = (moment: number) => new Date(moment + BEIJING_MINUTES * 60_000).toISOString()

/** The day in Beijing at a moment: "2026-12-26". */
export const beijingDay = (moment: number) => inBeijing(moment).slice(0, 10)

/** The time of day in Beijing at a moment: "09:30". */
export const beijingClock = (moment: number) => inBeijing(moment).slice(11, 16)

/** The moment that a time of the back end means. */
export function beijingMoment(text: string) {
  const [year, month, day, hour = 0, minute = 0, second = 0] = text.split(/\D+/).map(Number)
  return Date.UTC(year, month - 1, day, hour, minute - BEIJING_MINUTES, second)
}
