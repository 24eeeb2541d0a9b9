import { shell } from './shell/bridge'

/** What the phone is connected by. Few browsers tell. */
export function getNetworkType(): 'wifi' | 'cellular' | 'unknown' {
  const type = shell()?.networkType ?? (navigator as { connection?: { type?: string } }).connection?.type
  if (type === 'wifi') return 'wifi'
  return ['cellular', '2g', '3g', '4g', '5g', '3G/2G'].includes(type ?? '') ? 'cellular' : 'unknown'
}
