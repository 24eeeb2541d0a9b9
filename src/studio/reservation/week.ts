import { addDays, addMonths, daysFrom, earlier, later } from './days'

/** The period in which a time can be booked. */
interface BookingWindow {
  first: string
  last: string
  /** The exact end on the last day. */
  end: string
}

/** Three months for a shoot. For a viewing, 36 days from the notice that the photos are ready. */
export function bookingWindow(today: string, noticeTime?: string): BookingWindow {
  const notice = noticeTime?.slice(0, 10)
  const last = notice ? addDays(notice, 36) : addMonths(today, 3)
  return { first: later(notice ?? today, today), last, end: last + (noticeTime?.slice(10) || ' 00:00:00') }
}

export const intoWindow = (day: string, { first, last }: BookingWindow) => earlier(later(day, first), last)

/** Seven days from `day` on, or the last seven of the period. */
export const visibleWeek = (day: string, { last }: BookingWindow) =>
  daysFrom(earlier(day, addDays(last, -6)), 7)

export const hasLaterWeek = (week: string[], { end }: BookingWindow) =>
  end > `${addDays(week[6], 1)} 00:00:00`
