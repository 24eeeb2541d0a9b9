// Dates are worked out and written with Day.js. These two only read a text, so that the start does without it.

/** "2026-12-26 10:00:00" or only its date, as local time; iOS web views do not read this form themselves. */
export function parseTime(text: string) {
  const [year, month, day, hour = 0, minute = 0, second = 0] = text.split(/\D+/).map(Number)
  return new Date(year, month - 1, day, hour, minute, second)
}

/** "2026-12-26 10:00:00" as "2026.12.26". */
export const dottedDate = (text: string) => text.split(' ')[0].replaceAll('-', '.')
