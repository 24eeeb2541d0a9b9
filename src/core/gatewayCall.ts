import { ApiError, toApiError } from './apiError'
import { takeOrSend } from './earlyReplies'
import { gateways } from './gateways'
import { CLIENT_PLATFORM } from './host'
import type { HttpReply, Method, NoReply } from './http'
import { monitor } from './monitor'
import { checkConnection } from './network'
import { settings } from './settings'

export interface Call {
  method: Method
  path: string
  data?: object
  /** Safe to send twice, since it only reads. */
  repeatable?: boolean
  /** Logs in: sent without the old token, and the payload gets the new one as `loginToken`. */
  loginRequest?: boolean
  /** Keeps nulls in the payload, if null and absent have different meanings. */
  keepNulls?: boolean
}

export const isOtherHost = (path: string) => /^[a-z]+:\/\//i.test(path)
const onBusinessGateway = (path: string) => /^\/?bsc-/.test(path)

/** Sends a call with this login token. Resolves with the payload or an error. */
export async function callGateway(call: Call, token: string): Promise<{ value: unknown } | ApiError> {
  const reply = await sendCall(call, token)
  if (typeof reply !== 'object') void checkConnection()
  const payload = payloadOf(call, reply)
  if (!payload) return errorOf(call.path, reply)
  return call.keepNulls ? payload : { value: withoutNulls(payload.value) }
}

/** Sends the call. If a main gateway does not answer, the app changes to the other one. */
async function sendCall(call: Call, token: string) {
  const { method, path, data = {}, loginRequest } = call
  const headers = {
    'app-key': CLIENT_PLATFORM,
    ...(loginRequest
      ? { 'X-Expose-Headers': 'X-Stream-Id, x-stream-id' }
      : token && { 'X-Stream-Id': token }),
  }
  const sendTo = (base: string) => takeOrSend(method, base + path.replace(/^\//, ''), data, headers)
  if (isOtherHost(path)) return sendTo('')
  if (onBusinessGateway(path)) return sendTo(settings.businessGateway)

  const gateway = gateways.current()
  const reply = await sendTo(gateway)
  if (typeof reply === 'object') return reply
  gateways.leave(gateway)
  const mayRepeat = loginRequest ? reply === 'unreachable' : call.repeatable
  return mayRepeat ? sendTo(gateways.current()) : reply
}

/** Parts of paths whose replies have no envelope: the body is the payload. */
const BARE_REPLIES = [
  'config-dev.json',
  'config-miniapp-dev.json',
  'config.json',
  'config-miniapp.json',
  'error_code_build2.json',
  '?imageInfo',
  '/project_crm/student_member/get_receive_coupon_activity_config',
]

interface Envelope {
  success?: unknown
  msg?: unknown
  error_code?: unknown
  error_msg?: unknown
  /** Misspelt by some services. */
  error_massage?: unknown
}

/** Other bodies come from proxies or Wi-Fi login pages, not from the back end. */
const isEnvelope = (body: unknown): body is Envelope =>
  typeof body === 'object' && body !== null && ('success' in body || 'error_code' in body)

/** Undefined when the call has failed. */
function payloadOf({ method, path, loginRequest }: Call, reply: HttpReply | NoReply) {
  if (typeof reply !== 'object' || !reply.ok) return
  if (method === 'HEAD') return { value: reply }
  if (reply.body === undefined) return
  if (BARE_REPLIES.some(part => path.includes(part))) return { value: reply.body }
  if (!isEnvelope(reply.body) || !reply.body.success) return
  const { msg } = reply.body
  const loginToken = reply.headers.get('x-stream-id') ?? ''
  return { value: loginRequest ? { ...(msg as object), loginToken } : msg }
}

/** The back end sends null for absent fields. */
function withoutNulls(value: unknown): unknown {
  if (typeof value !== 'object' || value === null) return value ?? undefined
  if (Array.isArray(value)) return value.filter(element => element !== null).map(withoutNulls)
  const present = Object.entries(value).filter(([, field]) => field !== null)
  return Object.fromEntries(present.map(([name, field]) => [name, withoutNulls(field)]))
}

function errorOf(path: string, reply: HttpReply | NoReply) {
  if (typeof reply !== 'object') return new ApiError()
  const { msg, error_code, error_massage, error_msg } = (reply.body ?? {}) as Envelope
  monitor.api({
    api: path.split('?')[0],
    success: false,
    code: reply.status,
    msg: JSON.stringify(msg) ?? '',
    time: 0,
    traceId: reply.headers.get('x-trace-id') ?? '',
    sid: '',
  })
  const message = error_massage || error_msg
  return toApiError(message, error_code ?? undefined, onBusinessGateway(path), isEnvelope(reply.body))
}
