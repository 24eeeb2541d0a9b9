import { parseTime } from '@/core/time'

const START = parseTime('2021-01-10 00:00:00').getTime()
const END = parseTime('2022-02-15 23:59:59').getTime()
const isOnline = START < Date.now() && Date.now() < END

/** The class of the new-year skin while its season lasts. It is decided once: a running app keeps its look. */
export const SKIN_CLASS = isOnline ? 'newYearSkin' : ''
