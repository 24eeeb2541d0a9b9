import { openAddress } from '@/core/address'
import { settings } from '@/core/settings'

export const HOTLINE_START = '09:30'
export const HOTLINE_END = '21:30'

/** To the minute, and without the two minutes that are named. */
export function isHotlineOpen(now: number) {
  const time = new Date(now).toTimeString().slice(0, 5)
  return HOTLINE_START < time && time < HOTLINE_END
}

export const callHotline = () => openAddress(`tel:${settings.hotline}`)
