import { delay } from 'es-toolkit'
import { gateways } from './gateways'
import { send } from './http'
import { shell, whenShellIsReady } from './shell/bridge'

/** Few browsers know the type. */
export function getNetworkType(): 'wifi' | 'cellular' | 'unknown' {
  const type = shell()?.networkType ?? (navigator as { connection?: { type?: string } }).connection?.type
  if (type === 'wifi') return 'wifi'
  return ['cellular', '2g', '3g', '4g', '5g', '3G/2G'].includes(type ?? '') ? 'cellular' : 'unknown'
}

const retries = new Set<() => void>()
const patientRetries = new Set<() => void>()

/**
 * Runs `retry` once when the network is back or the customer returns to the app, and, unless `afterReply` is
 * false, when another call gets a reply. Returns a function to cancel.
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

/** Called after each request, because `navigator.onLine` stays true on phones without reception. */
export function noteExchange(gotReply: boolean) {
  if (gotReply && isCutOff) run(retries)
  isCutOff = !gotReply
  if (isCutOff) void awaitReception()
}

/** The first pause between two checks of the connection, in ms. Each later one is longer. */
const PAUSE = 3000
let isAsking = false

/**
 * Asks the back end until it answers, because a phone may not report that its reception is back. If only a
 * single call was lost, the first check succeeds.
 */
async function awaitReception() {
  if (isAsking) return
  isAsking = true
  let pauses = 0
  while (!(await isReachable())) await delay(PAUSE * ++pauses)
  isAsking = false
  if (pauses) runRetries()
}

const isReachable = async () =>
  typeof (await send('GET', `${gateways.current()}core_gear/util/getServerTime`, {}, {})) === 'object'

addEventListener('online', runRetries)
document.addEventListener('visibilitychange', () => document.visibilityState === 'visible' && runRetries())
whenShellIsReady(() => shell()!.onNetworkChange(runRetries))
