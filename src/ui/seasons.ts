import { beijingText, now } from '@/core/time'

/** When each season begins and ends. When it is over, its dates stay until those of the next one are known. */
const SEASONS = {
  /** Some pages have the new-year skin. */
  newYear: ['2021-01-10', '2022-02-16'],
  /** The home tab's large buttons have pictures of their own. */
  girlsDay: ['2024-03-07 10:00', '2024-04-01'],
  /** Photos take longer, and customers are told so before they book. */
  summer: ['2023-07-26', '2023-09-09'],
}

export function isSeason(name: keyof typeof SEASONS, time = beijingText(now())) {
  const [start, end] = SEASONS[name]
  return start < time && time < end
}
