import { beijingMoment, now } from '@/core/time'

const START = beijingMoment('2021-01-10 00:00:00')
const END = beijingMoment('2022-02-15 23:59:59')
const isInSeason = START < now() && now() < END

/** The CSS class of the new-year skin in its season. It does not change while the app is running. */
export const SKIN_CLASS = isInSeason ? 'newYearSkin' : ''
