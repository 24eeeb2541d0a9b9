import { delay } from 'es-toolkit'
import { gateways } from './gateways'
import { send } from './http'
import { shell, whenShellIsReady } from './shell/bridge'

/** Few browsers report the type. */
export function getNetworkType(): 'wifi' | 'cellular' | 'unknown' {
  const type = shell()?.networkType ?? (navigator as { connection?: { type?: string } }).connection?.type
  if (type === 'wifi') return 'wifi'
  return ['cellular', '2g', '3g', '4g', '5g', '3G/2G'].includes(type ?? '') ? 'cellular' : 'unknown'
}

/** Run when a reply comes after a lost one, or when the network is back. */
const afterReplyRetries = new Set<() => void>()
/** Only run when the network is back. */
const networkRetries = new Set<() => void>()

/**
 * Runs `retry` once when the network is back or the customer returns to the app, and, unless `afterReply` is
 * false, when another call gets a reply. Returns a function to cancel.
 */
export function whenReconnected(retry: () => void, { afterReply = true } = {}) {
  const waiting = afterReply ? afterReplyRetries : networkRetries
  waiting.add(retry)
  return () => void waiting.delete(retry)
}

function run(waiting: Set<() => void>) {
  const due = [...waiting]
  waiting.clear()
  due.forEach(retry => retry())
}

function runRetries() {
  run(afterReplyRetries)
  run(networkRetries)
}

let isOffline = false

/** Called after each request, because `navigator.onLine` stays true on phones without reception. */
export function noteReply(gotReply: boolean) {
  if (gotReply && isOffline) run(afterReplyRetries)
  isOffline = !gotReply
  if (isOffline) void checkUntilReachable()
}

/** The first pause between two checks of the connection, in ms. Each later one is longer. */
const PAUSE = 3000
let isChecking = false

/**
 * Calls the back end until it answers, because phones do not always report that they are online again. If only
 * a single call was lost, the first check succeeds.
 */
async function checkUntilReachable() {
  if (isChecking) return
  isChecking = true
  let pauses = 0
  while (!(await isReachable())) await delay(PAUSE * ++pauses)
  isChecking = false
  if (pauses) runRetries()
}

const isReachable = async () =>
  typeof (await send('GET', `${gateways.current()}core_gear/util/getServerTime`, {}, {})) === 'object'

addEventListener('online', runRetries)
document.addEventListener('visibilitychange', () => document.visibilityState === 'visible' && runRetries())
whenShellIsReady(() => shell()!.onNetworkChange(runRetries))
