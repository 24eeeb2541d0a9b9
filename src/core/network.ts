import { shell, whenShellIsReady } from './shell/bridge'

/** What the phone is connected by. Few browsers tell. */
export function getNetworkType(): 'wifi' | 'cellular' | 'unknown' {
  const type = shell()?.networkType ?? (navigator as { connection?: { type?: string } }).connection?.type
  if (type === 'wifi') return 'wifi'
  return ['cellular', '2g', '3g', '4g', '5g', '3G/2G'].includes(type ?? '') ? 'cellular' : 'unknown'
}

const retries = new Set<() => void>()
const patientRetries = new Set<() => void>()

/**
 * Runs once when it is worth trying again: the network is back, or the customer has returned to the app. The
 * function that comes back cancels it. With `afterReply: false`, a reply to another call is no reason yet.
 */
export function whenReconnected(retry: () => void, { afterReply = true } = {}) {
  const waiting = afterReply ? retries : patientRetries
  waiting.add(retry)
  return () => void waiting.delete(retry)
}

function run(waiting: Set<() => void>) {
  const due = [...waiting]
  waiting.clear()
  due.forEach(retry => retry())
}

function runRetries() {
  run(retries)
  run(patientRetries)
}

let isCutOff = false

/** The request layer reports each call: a phone without reception still says that it is online. */
export function noteExchange(gotReply: boolean) {
  if (gotReply && isCutOff) run(retries)
  isCutOff = !gotReply
}

addEventListener('online', runRetries)
document.addEventListener('visibilitychange', () => document.visibilityState === 'visible' && runRetries())
whenShellIsReady(() => shell()!.onNetworkChange(runRetries))
