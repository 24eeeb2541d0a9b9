import { delay } from 'es-toolkit'
import { gateways } from './gateways'
import { send } from './http'
import { shell, whenShellIsReady } from './shell/bridge'
import { phoneClock } from './time'

/** Few browsers report the type. */
export function getNetworkType(): 'wifi' | 'cellular' | 'unknown' {
  const type = shell()?.networkType ?? (navigator as { connection?: { type?: string } }).connection?.type
  if (type === 'wifi') return 'wifi'
  return ['cellular', '2g', '3g', '4g', '5g', '3G/2G'].includes(type ?? '') ? 'cellular' : 'unknown'
}

/** The first pause between two tries, in ms. Each later one is longer. */
const PAUSE = 3000
const retries = new Set<() => void>()

/**
 * Runs `retry` once when the network is back or the customer returns to the app. For work that has failed `times`
 * times, it also runs after a pause that grows with them, since the fault can be at a single service. Returns a
 * function to cancel.
 */
export function whenReconnected(retry: () => void, times = 0) {
  const timer = times ? setTimeout(run, PAUSE * times) : undefined
  function cancel() {
    clearTimeout(timer)
    retries.delete(run)
  }
  function run() {
    cancel()
    retry()
  }
  retries.add(run)
  return cancel
}

const runRetries = () => [...retries].forEach(run => run())

let isChecking = false
/** Until a slow answer may lead to retries again. */
let slowPause = Promise.resolve()

/**
 * Called after each lost reply. Calls the back end until it answers, because phones do not always report that they
 * are online again, and `navigator.onLine` stays true without reception. If only a single call was lost, the first
 * check succeeds at once.
 */
export async function checkConnection() {
  if (isChecking) return
  isChecking = true
  const start = phoneClock()
  let pauses = 0
  while (!(await isReachable())) await delay(PAUSE * ++pauses)
  // the first check can also have waited for the network
  const wasLost = phoneClock() - start >= PAUSE
  if (wasLost && !pauses) {
    // or the back end is slow, and must not get more and more to do
    await slowPause
    slowPause = delay(10 * PAUSE)
  }
  isChecking = false
  if (wasLost) runRetries()
}

const isReachable = async () =>
  typeof (await send('GET', `${gateways.current()}core_gear/util/getServerTime`, {}, {})) === 'object'

addEventListener('online', runRetries)
document.addEventListener('visibilitychange', () => document.visibilityState === 'visible' && runRetries())
whenShellIsReady(() => shell()!.onNetworkChange(runRetries))
