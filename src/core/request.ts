import axios, { AxiosError, type AxiosResponse } from 'axios'
import { toApiError } from './apiError'
import { gateways } from './gateways'
import { CLIENT_PLATFORM } from './host'
import { monitor } from './monitor'
import { toast } from './notices'
import { clearToken, getToken, setToken } from './session'
import { settings } from './settings'
import { SILENT_CODES } from './silentCodes'

type Method = 'get' | 'post' | 'put' | 'delete'

export interface CallOptions {
  /** Logs in: goes without the old token and keeps the one that comes back. */
  loginRequest?: boolean
  /** Creates, pays, refunds or exchanges something: never sent a second time by itself. */
  once?: boolean
  /** Speaks for whoever this token belongs to. If it is refused, that concerns nobody else. */
  token?: string
  /** For a reply in which null and absent mean different things. */
  keepNulls?: boolean
  signal?: AbortSignal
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

const client = axios.create({
  timeout: 20_000,
  headers: { 'app-key': CLIENT_PLATFORM },
  // no cookie says who calls, and to look for one would hold up every call until the browser has time
  withXSRFToken: false,
  // else a call that ends because its page is left would look like one that took too long
  transitional: { ...axios.defaults.transitional, clarifyTimeoutError: true },
})

let onLoginLost = () => {}
/** The app says here what follows when the back end no longer knows the customer. */
export const whenLoginIsLost = (run: () => void) => (onLoginLost = run)

export const get = <T>(path: string, data?: object, options?: CallOptions) =>
  request<T>('get', path, data, options)
/** A POST that only reads. */
export const read = <T>(path: string, data?: object, options?: CallOptions) =>
  request<T>('post', path, data, options)
export const post = <T>(path: string, data?: object, options?: CallOptions) =>
  request<T>('post', path, data, options)
export const put = <T>(path: string, data?: object, options?: CallOptions) =>
  request<T>('put', path, data, options)
export const del = <T>(path: string, data?: object, options?: CallOptions) =>
  request<T>('delete', path, data, options)

const onBusinessGateway = (path: string) => /^\/?bsc-/.test(path)

/** Calls the back end and gives the payload, or an `ApiError` that the customer has already been shown. */
export async function request<T>(
  method: Method,
  path: string,
  data: object = {},
  options: CallOptions = {},
): Promise<T> {
  const isAbsolute = /^[a-z]+:\/\//i.test(path)
  const isBusiness = onBusinessGateway(path)
  const base = isAbsolute ? '' : isBusiness ? settings.businessGateway : gateways.current()
  const call = path + ((data as { status?: unknown }).status || '')
  // other services never learn who calls
  const token = isAbsolute ? '' : (options.token ?? getToken())

  let reply: AxiosResponse
  try {
    reply = await client.request({
      method,
      url: isAbsolute ? path : base + path.replace(/^\//, ''),
      [method === 'get' ? 'params' : 'data']: data,
      headers: tokenHeaders(options, token),
      signal: options.signal,
    })
  } catch (failure) {
    const { code, response } = failure as AxiosError
    if (code === AxiosError.ERR_CANCELED) throw failure
    const timedOut = code === AxiosError.ETIMEDOUT
    const unreachable = timedOut || code === AxiosError.ERR_NETWORK
    if (response) report(path, response)

    if (unreachable && !isAbsolute && !isBusiness && gateways.leave(base, call)) {
      // what may have been carried out is not sent again
      const mayRepeat = !options.once && (method === 'get' || !timedOut)
      if (mayRepeat) return request(method, path, data, options)
    }
    gateways.settle(call)
    throw await refusal(path, token, response?.data)
  }

  if (options.loginRequest) {
    const fresh = reply.headers['x-stream-id']
    if (fresh) setToken(fresh)
  }
  if (BARE_REPLIES.some(part => path.includes(part))) return reply.data as T
  if (isEnvelope(reply.data) && reply.data.success) return reply.data.msg as T

  report(path, reply)
  gateways.settle(call)
  throw await refusal(path, token, reply.data)
}

/** Whatever else comes back was not said by the back end, but by something on the way to it. */
const isEnvelope = (body: unknown): body is Envelope =>
  typeof body === 'object' && body !== null && ('success' in body || 'error_code' in body)

function tokenHeaders({ loginRequest }: CallOptions, token: string) {
  if (loginRequest) return { 'X-Expose-Headers': 'X-Stream-Id, x-stream-id' }
  return token ? { 'X-Stream-Id': token } : {}
}

/** The failure of a call, shown unless the page that meets it has its own answer. */
async function refusal(path: string, token: string, body: unknown) {
  const { error_code: code, error_massage, error_msg } = (body || {}) as Envelope
  const error = await toApiError(error_massage || error_msg, code, onBusinessGateway(path), isEnvelope(body))
  const cropFailed = body && path.startsWith(settings.cropService)
  const text = cropFailed ? '裁剪失败、请选择原图裁剪' : error.message
  if (!SILENT_CODES.has(error.code)) toast(text, { duration: 1500 })
  // a token that a login has replaced meanwhile, or that is somebody else's, is no loss
  if (String(error.code) === '401' && token === getToken()) {
    clearToken()
    onLoginLost()
  }
  return error
}

function report(path: string, reply: AxiosResponse) {
  monitor.api({
    api: path.split('?')[0],
    success: false,
    code: reply.status,
    msg: JSON.stringify((reply.data as Envelope)?.msg) ?? '',
    time: 0,
    traceId: reply.headers['x-trace-id'] ?? '',
    sid: '',
  })
}
