import { beijingMoment, now } from '@/core/time'

const START = beijingMoment('2021-01-10 00:00:00')
const END = beijingMoment('2022-02-15 23:59:59')
const isOnline = START < now() && now() < END

/** The class of the new-year skin while its season lasts. It is decided once: a running app keeps its look. */
export const SKIN_CLASS = isOnline ? 'newYearSkin' : ''
