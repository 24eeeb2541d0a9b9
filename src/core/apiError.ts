import { reportError } from './reportError'
import { settings } from './settings'

const NETWORK_TROUBLE = '网络异常，请切换网络后重试～'
const always = () => true

/** The error of every failed back-end call. */
export class ApiError extends Error {
  override name = 'ApiError'
  /** The message was shown, so the page need not repeat it. */
  shown = false
  /** Whether the customer is still on the page that made the call. */
  isHere = always

  constructor(
    message = NETWORK_TROUBLE,
    /** From the main gateway a number, from the business gateway a number or text; 0 if there is none. */
    readonly code: number | string = 0,
    /** The back end has answered with an error. False if no answer came. */
    readonly refused = false,
  ) {
    super(message)
  }
}

/** The customer left the page or logged out before the reply came. Pages ignore this error. */
export class Outdated extends ApiError {
  override shown = true
}

/** The back end refused the login token, and changed nothing. */
export const lacksLogin = (failure: unknown): failure is ApiError =>
  failure instanceof ApiError && String(failure.code) === '401'

/** The back end refused the call itself, so nothing has changed. */
export const isRefusal = (failure: unknown): failure is ApiError =>
  failure instanceof ApiError && failure.refused && !lacksLogin(failure)

/** No answer came. A write can still have arrived. */
export const gotNoReply = (failure: unknown): failure is ApiError =>
  failure instanceof ApiError && !failure.refused && !(failure instanceof Outdated)

/**
 * For `load().catch(ignoreApiError)`: ignores failed calls, whose message was already shown, and reports
 * other errors.
 */
export function ignoreApiError(failure: unknown): undefined {
  if (!(failure instanceof ApiError)) reportError(failure)
}

/** Creates the error for a failed reply. The error-text service has better messages for some codes. */
export async function toApiError(message: unknown, code: unknown, keepCode: boolean, refused: boolean) {
  if (code === undefined && typeof message === 'number') {
    code = message
    message = undefined
  }
  const errorCode = keepCode ? ((code as string | number) ?? 0) : Number(code) || 0
  const ownMessage = typeof message === 'object' && message ? JSON.stringify(message) : (message as string)
  const text = code ? await errorText(code, ownMessage || NETWORK_TROUBLE) : ''
  return new ApiError(text || ownMessage || undefined, errorCode, refused)
}

/** The service's text for an error code. Empty if it takes longer than 1.5 s. */
async function errorText(code: unknown, msg: string): Promise<string> {
  const query = new URLSearchParams({ code: String(code), msg, appKey: settings.errorTextAppKey })
  const timeout = new AbortController()
  const timer = setTimeout(() => timeout.abort(), 1500)
  try {
    const reply = await fetch(`${settings.errorTextService}?${query}`, {
      credentials: 'omit',
      signal: timeout.signal,
    })
    const { text } = (await reply.json()) as { text?: unknown }
    return typeof text === 'string' ? text : ''
  } catch {
    return ''
  } finally {
    clearTimeout(timer)
  }
}
