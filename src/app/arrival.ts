import { DAY, storage } from '@/core/storage'

const CHANNEL_FROM = 'channel-from'

/** Reads a parameter before or after the "#". */
const parameter = (address: string, name: string) => address.match(new RegExp(`[?&]${name}=([^&/#]*)`))?.[1]

/** The marketing channel for analytics, remembered for a day. */
export function arrivalSource(address: string) {
  const given = parameter(address, 'f')
  if (given !== undefined) storage.set(CHANNEL_FROM, given, DAY)
  return {
    channel: (given ?? storage.get<string>(CHANNEL_FROM)) || '0',
    utm_source: parameter(address, 'utm_source'),
    utm_medium: parameter(address, 'utm_medium'),
    utm_term: parameter(address, 'utm_term'),
    utm_campaign: parameter(address, 'utm_campaign'),
  }
}
