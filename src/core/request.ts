import { type ApiError, lacksLogin, Outdated, toApiError } from './apiError'
import { takeOrSend } from './earlyReplies'
import { gateways } from './gateways'
import { CLIENT_PLATFORM } from './host'
import { type HttpReply, type Method, type Silence } from './http'
import { monitor } from './monitor'
import { noteExchange } from './network'
import { notices, toast } from './notices'
import { getToken, session } from './session'
import { settings } from './settings'
import { SILENT_CODES } from './silentCodes'

export interface CallOptions {
  /** Logs in: goes without the old token, and the payload has the new one as `loginToken`. */
  loginRequest?: boolean
  /** Its data say who the customer is: it neither waits for a login nor is made again for the next one. */
  partOfLogin?: boolean
  /** Speaks for whoever this token belongs to. If it is refused, that concerns nobody else. */
  token?: string
  /** For a reply in which null and absent mean different things. */
  keepNulls?: boolean
}

interface ReadOptions extends CallOptions {
  /** Changes something although it looks like a read: never sent a second time by itself. */
  once?: boolean
}

interface Call extends CallOptions {
  method: Method
  path: string
  data?: object
  /** Does no harm when it arrives twice. */
  repeatable?: boolean
  /** Made again after another login, which it does not ask for a second time. */
  isRepeated?: boolean
  /** Its customer has gone: a failure is not shown. */
  isQuiet?: boolean
}

// Each verb gives the payload, or an `ApiError` that the customer has already been shown.
export const get = <T>(path: string, data?: object, options?: ReadOptions) =>
  request<T>({ ...options, method: 'GET', path, data, repeatable: !options?.once })
/** A POST that only reads. */
export const read = <T>(path: string, data?: object, options?: ReadOptions) =>
  request<T>({ ...options, method: 'POST', path, data, repeatable: !options?.once })
export const post = <T>(path: string, data?: object, options?: CallOptions) =>
  request<T>({ ...options, method: 'POST', path, data })
export const put = <T>(path: string, data?: object, options?: CallOptions) =>
  request<T>({ ...options, method: 'PUT', path, data })
export const del = <T>(path: string, data?: object, options?: CallOptions) =>
  request<T>({ ...options, method: 'DELETE', path, data })
/** Asks for the headers alone, and gives the whole reply. */
export const head = (path: string, data?: object, options?: CallOptions) =>
  request<HttpReply>({ ...options, method: 'HEAD', path, data, repeatable: true, keepNulls: true })

let onLoginLost = () => Promise.resolve(false)
/**
 * The app says here what follows when the back end does not know who calls. True means that the customer is
 * logged in now; it fails when the back end could not be asked.
 */
export const whenLoginIsLost = (run: () => Promise<boolean>) => (onLoginLost = run)

const isElsewhere = (path: string) => /^[a-z]+:\/\//i.test(path)
const onBusinessGateway = (path: string) => /^\/?bsc-/.test(path)

/** Makes a call for the customer of this moment, and keeps its outcome from the next one. */
async function request<T>(call: Call): Promise<T> {
  const isLogin = call.loginRequest || call.partOfLogin
  // other services never learn who calls
  const forSession = call.token === undefined && !isElsewhere(call.path)
  const token = forSession ? getToken() : (call.token ?? '')
  const isOver = session.note()
  // a call without a token is nobody's
  const isLeftOver = () => forSession && (isLogin || !!token) && isOver()

  const reply = await deliver(call, token)
  noteExchange(typeof reply === 'object')
  const payload = payloadOf(call, reply)
  const error = payload ? undefined : await failureOf(call.path, reply)

  const needsLogin = lacksLogin(error) && forSession && !isLogin && !call.isRepeated
  if (needsLogin) await session.renewed()
  if (needsLogin && !isLeftOver()) {
    const isBack = hasNewToken(token) || (await onLoginLost())
    if (!isBack && !isLeftOver()) throw error
    // nothing was done, so that even a write goes on when the same customer is logged in again
    if (!isLeftOver()) return request({ ...call, isRepeated: true })
  }

  if (isLeftOver()) {
    // the page may still be there, and what it reads may be public
    if (call.repeatable && !isLogin) return request({ ...call, isRepeated: true, isQuiet: true })
    throw new Outdated()
  }

  if (payload) return (call.keepNulls ? payload.value : withoutNulls(payload.value)) as T
  if (call.isQuiet) throw new Outdated()
  // the caller's own token concerns the caller alone
  if (forSession || !lacksLogin(error)) show(error!, call.path)
  throw error!
}

const hasNewToken = (old: string) => ![old, ''].includes(getToken())

/** Sends a call. A main gateway that stays silent is left, and the other one gets what may be repeated. */
async function deliver(call: Call, token: string) {
  const { method, path, data = {}, loginRequest } = call
  const headers = {
    'app-key': CLIENT_PLATFORM,
    ...(loginRequest
      ? { 'X-Expose-Headers': 'X-Stream-Id, x-stream-id' }
      : token && { 'X-Stream-Id': token }),
  }
  const sendTo = (base: string) => takeOrSend(method, base + path.replace(/^\//, ''), data, headers)
  if (isElsewhere(path)) return sendTo('')
  if (onBusinessGateway(path)) return sendTo(settings.businessGateway)

  const gateway = gateways.current()
  const reply = await sendTo(gateway)
  if (typeof reply === 'object') return reply
  gateways.leave(gateway)
  const mayRepeat = loginRequest ? reply === 'unreachable' : call.repeatable
  return mayRepeat ? sendTo(gateways.current()) : reply
}

/** Answers that come without the envelope. */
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
  /** How some services spell it. */
  error_massage?: unknown
}

/** Whatever else comes back was not said by the back end, but by something on the way to it. */
const isEnvelope = (body: unknown): body is Envelope =>
  typeof body === 'object' && body !== null && ('success' in body || 'error_code' in body)

/** Nothing when the call has failed. */
function payloadOf(
  { method, path, loginRequest }: Call,
  reply: HttpReply | Silence,
): { value: unknown } | undefined {
  if (typeof reply !== 'object' || !reply.ok) return
  if (method === 'HEAD') return { value: reply }
  if (reply.body === undefined) return
  if (BARE_REPLIES.some(part => path.includes(part))) return { value: reply.body }
  if (!isEnvelope(reply.body) || !reply.body.success) return
  const { msg } = reply.body
  const loginToken = reply.headers.get('x-stream-id') ?? ''
  return { value: loginRequest ? { ...(msg as object), loginToken } : msg }
}

/** The back end sends null for what is absent. */
function withoutNulls(value: unknown): unknown {
  if (typeof value !== 'object' || value === null) return value ?? undefined
  if (Array.isArray(value)) return value.filter(element => element !== null).map(withoutNulls)
  const present = Object.entries(value).filter(([, field]) => field !== null)
  return Object.fromEntries(present.map(([name, field]) => [name, withoutNulls(field)]))
}

function failureOf(path: string, reply: HttpReply | Silence) {
  if (typeof reply !== 'object') return toApiError(undefined, undefined, false, false)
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
  return toApiError(error_massage || error_msg, error_code, onBusinessGateway(path), isEnvelope(reply.body))
}

/** A failure is shown unless the page that meets it has its own answer. */
function show({ code, message, refused }: ApiError, path: string) {
  // what loads after a change must not cover the word that the change has worked
  if (!refused && notices.toast) return
  const cropFailed = refused && path.startsWith(settings.cropService)
  if (!SILENT_CODES.has(code)) toast(cropFailed ? '裁剪失败、请选择原图裁剪' : message, { duration: 1500 })
}
