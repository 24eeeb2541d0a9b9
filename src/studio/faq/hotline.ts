import { openAddress } from '@/core/address'
import { settings } from '@/core/settings'
import { beijingClock } from '@/core/time'

export const HOTLINE_START = '09:30'
export const HOTLINE_END = '21:30'

/** In Beijing time. The first and the last minute count as closed. */
export function isHotlineOpen(now: number) {
  const time = beijingClock(now)
  return HOTLINE_START < time && time < HOTLINE_END
}

export const callHotline = () => openAddress(`tel:${settings.hotline}`)
