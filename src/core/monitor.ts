import { CHANNEL } from './host'
import { randomId } from './random'
import { whenErrorIsReported } from './reportError'
import { settings } from './settings'

/** Errors with these texts are harmless and not reported. */
const IGNORED = [
  '__HOLDER__ is not a function',
  'Not Found：Page',
  "Failed to execute 'matches' on 'Element'",
  "Cannot read properties of undefined (reading 'matches')",
  'The string did not match the expected pattern.',
  'matches',
  'ResizeObserver loop',
  '未登陆',
]

/** Identifies the reports of this run. */
const LOG_UID = randomId()

interface FailedCall {
  api: string
  success: false
  code: number | undefined
  msg: string
  time: 0
  traceId: string
  sid: ''
}

function report(kind: 'error' | 'api', data: unknown) {
  const record = {
    project: settings.monitorProject,
    tag: CHANNEL,
    uid: LOG_UID,
    env: 'prod',
    region: 'cn',
    page: location.hash.split('?')[0],
    kind,
    data,
  }
  const { monitor: service } = settings
  const address = `${service}${service.includes('?') ? '&' : '?'}data=${encodeURIComponent(JSON.stringify(record))}`
  fetch(address, { keepalive: true, credentials: 'omit', mode: 'no-cors' }).catch(() => {})
}

/** Sends reports in the background. */
export const monitor = {
  error(text: string) {
    if (!IGNORED.some(known => text.includes(known))) report('error', text)
  },
  api: (call: FailedCall) => report('api', call),
  onReservationError: (record: unknown) =>
    report('error', `${settings.reservationErrorPrefix} ${JSON.stringify(record)}`),
}

/** Reports handled and unhandled errors. */
export function watchForErrors() {
  whenErrorIsReported(monitor.error)
  window.addEventListener('error', event => monitor.error(event.message))
  window.addEventListener('unhandledrejection', event => {
    // the request layer has already shown and reported it
    if (event.reason?.name === 'ApiError') event.preventDefault()
    else monitor.error(String(event.reason?.message ?? event.reason))
  })
}
