import { shell, whenShellIsReady } from './shell/bridge'

/** What the phone is connected by. Few browsers tell. */
export function getNetworkType(): 'wifi' | 'cellular' | 'unknown' {
  const type = shell()?.networkType ?? (navigator as { connection?: { type?: string } }).connection?.type
  if (type === 'wifi') return 'wifi'
  return ['cellular', '2g', '3g', '4g', '5g', '3G/2G'].includes(type ?? '') ? 'cellular' : 'unknown'
}

const retries = new Set<() => void>()

/**
 * Runs once when it is worth trying again: the network is back, or the customer has returned to the app. The
 * function that comes back cancels it.
 */
export function whenReconnected(retry: () => void) {
  retries.add(retry)
  return () => void retries.delete(retry)
}

function runRetries() {
  const due = [...retries]
  retries.clear()
  due.forEach(retry => retry())
}

let isCutOff = false

/** The request layer reports each call: a phone without reception still says that it is online. */
export function noteExchange(gotReply: boolean) {
  if (gotReply && isCutOff) runRetries()
  isCutOff = !gotReply
}

addEventListener('online', runRetries)
document.addEventListener('visibilitychange', () => document.visibilityState === 'visible' && runRetries())
whenShellIsReady(() => shell()!.onNetworkChange(runRetries))
