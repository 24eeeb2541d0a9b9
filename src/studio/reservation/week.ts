import { addDays, addMonths, daysFrom, earlier, later } from './days'

/** The days between which a time can be picked. */
export interface BookingWindow {
  first: string
  last: string
  /** The moment in which it ends, on its last day. */
  end: string
}

/** Three months for a shoot; for a viewing, 36 days from the notice that the photos are ready. */
export function bookingWindow(today: string, noticeTime?: string): BookingWindow {
  const notice = noticeTime?.slice(0, 10)
  const last = notice ? addDays(notice, 36) : addMonths(today, 3)
  return { first: later(notice ?? today, today), last, end: last + (noticeTime?.slice(10) || ' 00:00:00') }
}

export const intoWindow = (day: string, { first, last }: BookingWindow) => earlier(later(day, first), last)

/** Seven days from a day on, or the last seven of the window. */
export const visibleWeek = (day: string, { last }: BookingWindow) =>
  daysFrom(earlier(day, addDays(last, -6)), 7)

export const hasLaterWeek = (week: string[], { end }: BookingWindow) =>
  end > `${addDays(week[6], 1)} 00:00:00`
