import { shallowRef, triggerRef } from 'vue'
import { HOUR, MINUTE, SECOND, storage } from './storage'

// The back end uses Beijing time, while the phone can be in any time zone and have a wrong clock. These
// functions convert its times to moments (milliseconds since 1970). Days stay text: "2026-12-26".

const BEIJING = 8 * HOUR

export const isBeijingTimezone = () => new Date().getTimezoneOffset() * MINUTE === -BEIJING

/** Converts "2026-12-26 10:00:00", or "2026-12-26" for the beginning of the day. */
export function beijingMoment(text: string) {
  const [year, month, day, hour = 0, minute = 0, second = 0] = text.split(/\D+/).map(Number)
  return Date.UTC(year, month - 1, day, hour, minute, second) - BEIJING
}

/** Converts a moment to "2026-12-26 10:00:00" in Beijing time. */
export const beijingText = (moment: number) =>
  new Date(moment + BEIJING).toISOString().slice(0, 19).replace('T', ' ')

/** Converts a moment to the date in Beijing: "2026-12-26". */
export const beijingDay = (moment: number) => beijingText(moment).slice(0, 10)

/** Converts a moment to the time of day in Beijing: "09:30". */
export const beijingClock = (moment: number) => beijingText(moment).slice(11, 16)

/** "2026-12-26 10:00:00" becomes "2026-12-26 10:00". */
export const withoutSeconds = (text: string) => text.slice(0, 16)

/** "2026-12-26 10:00:00" becomes "2026.12.26". */
export const dottedDate = (text: string) => text.split(' ')[0].replaceAll('-', '.')

const LEAD = 'clockLead'

/** How far the phone's clock is ahead, in ms. Saved for the next start. */
const lead = shallowRef(storage.get<number>(LEAD) ?? 0)

/** The current moment by the server's clock. Reactive: changes when the clock is corrected, and by `updateNow`. */
export const now = () => Date.now() - lead.value

/** Works out anew what depends on the current time. */
export const updateNow = () => triggerRef(lead)

/** The current date in Beijing. */
export const today = () => beijingDay(now())

/** The phone's uncorrected clock, for measuring durations. */
export const phoneClock = () => Date.now()

/** Smaller differences are ignored. */
const TOLERANCE = 5 * SECOND

/**
 * Corrects the clock with the server's time. `asked` and `answered` are the phone's times before and after
 * the request.
 */
export function correctClock(server: number, asked: number, answered: number) {
  const measured = (asked + answered) / 2 - server
  const doubt = (answered - asked) / 2 + TOLERANCE
  if (Math.abs(measured - lead.value) <= doubt) return
  lead.value = measured
  storage.set(LEAD, measured)
}
