import { shallowRef } from 'vue'
import { HOUR, MINUTE, SECOND, storage } from './storage'

// The back end writes Beijing time; the phone may be anywhere, and its clock may be wrong. All times of the back
// end become moments (milliseconds since the epoch) here. A day stays a text: "2026-12-26".

const BEIJING = 8 * HOUR

export const isBeijingTimezone = () => new Date().getTimezoneOffset() * MINUTE === -BEIJING

/** The moment that a time of the back end means: "2026-12-26 10:00:00", or a day for its beginning. */
export function beijingMoment(text: string) {
  const [year, month, day, hour = 0, minute = 0, second = 0] = text.split(/\D+/).map(Number)
  return Date.UTC(year, month - 1, day, hour, minute, second) - BEIJING
}

/** A moment as the back end writes it. */
export const beijingText = (moment: number) =>
  new Date(moment + BEIJING).toISOString().slice(0, 19).replace('T', ' ')

/** The day in Beijing at a moment: "2026-12-26". */
export const beijingDay = (moment: number) => beijingText(moment).slice(0, 10)

/** The time of day in Beijing at a moment: "09:30". */
export const beijingClock = (moment: number) => beijingText(moment).slice(11, 16)

/** "2026-12-26 10:00:00" as "2026.12.26". */
export const dottedDate = (text: string) => text.split(' ')[0].replaceAll('-', '.')

const LEAD = 'clockLead'

/** By how much the phone's clock is ahead. Kept, so that the next start knows it at once. */
const lead = shallowRef(storage.get<number>(LEAD) ?? 0)

/** This moment, also on a phone whose clock is wrong. What was computed from it follows a correction. */
export const now = () => Date.now() - lead.value

/** The day that it is in Beijing. */
export const today = () => beijingDay(now())

/** The phone's own clock: for a span between two moments on this phone, which no correction may stretch. */
export const phoneClock = () => Date.now()

/** A smaller difference is ignored. */
const TOLERANCE = 5 * SECOND

/** Takes the server's clock, which was read at some moment between `asked` and `answered` of the phone's. */
export function correctClock(server: number, asked: number, answered: number) {
  const measured = (asked + answered) / 2 - server
  const doubt = (answered - asked) / 2 + TOLERANCE
  if (Math.abs(measured - lead.value) <= doubt) return
  lead.value = measured
  storage.set(LEAD, measured)
}
