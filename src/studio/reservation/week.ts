import dayjs from 'dayjs'
import { DAY } from '@/core/storage'
import { addDays, daysFrom, earlier, later } from './days'

/** The days between which a time can be picked. */
export interface BookingWindow {
  first: string
  last: string
  /** The moment in which it ends, on its last day. */
  end: string
}

/** Three months for a shoot; for a viewing, 36 days from the notice that the photos are ready. */
export function bookingWindow(today: string, noticeTime?: string): BookingWindow {
  const end = noticeTime ? dayjs(noticeTime).add(36, 'day') : dayjs(today).add(3, 'month')
  return {
    first: later(noticeTime?.slice(0, 10) ?? today, today),
    last: end.format('YYYY-MM-DD'),
    end: end.format('YYYY-MM-DD HH:mm:ss'),
  }
}

export const intoWindow = (day: string, { first, last }: BookingWindow) => earlier(later(day, first), last)

/** Seven days from a day on, or the last seven of the window. */
export const visibleWeek = (day: string, { last }: BookingWindow) =>
  daysFrom(earlier(day, addDays(last, -6)), 7)

export const hasLaterWeek = (week: string[], { end }: BookingWindow) => dayjs(end).diff(week[6]) > DAY
