import { isSeason } from './seasons'

/** The CSS class of the new-year skin in its season. It does not change while the app is running. */
export const SKIN_CLASS = isSeason('newYear') ? 'newYearSkin' : ''
