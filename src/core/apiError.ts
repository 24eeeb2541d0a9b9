import { reportError } from './reportError'
import { settings } from './settings'

const NETWORK_TROUBLE = '网络异常，请切换网络后重试～'

/** The error of every failed back-end call. */
export class ApiError extends Error {
  override name = 'ApiError'
  /** The customer has read the message, so a page need not repeat it. */
  shown = false

  constructor(
    message = NETWORK_TROUBLE,
    /** A number from the main gateway, as sent from the business gateway, 0 when there is none. */
    readonly code: number | string = 0,
    /** The back end has refused; false when no answer came. */
    readonly refused = false,
  ) {
    super(message)
  }
}

/** The customer has left the page or logged out before the reply came. Pages ignore it. */
export class Outdated extends ApiError {
  override shown = true
}

/** The back end does not know the login token. It has changed nothing. */
export const lacksLogin = (failure: unknown): failure is ApiError =>
  failure instanceof ApiError && String(failure.code) === '401'

/** The back end has refused the call itself, so nothing has changed. */
export const isRefusal = (failure: unknown): failure is ApiError =>
  failure instanceof ApiError && failure.refused && !lacksLogin(failure)

/** No answer came. A write may have arrived all the same. */
export const isSilence = (failure: unknown): failure is ApiError =>
  failure instanceof ApiError && !failure.refused && !(failure instanceof Outdated)

/**
 * For `load().catch(ignoreApiError)`: ignores failed calls, whose message was already shown, and reports
 * other errors.
 */
export function ignoreApiError(failure: unknown): undefined {
  if (!(failure instanceof ApiError)) reportError(failure)
}

/** Makes the error of a refused call, with the text that the error-text service has for its code. */
export async function toApiError(message: unknown, code: unknown, keepCode: boolean, refused: boolean) {
  if (code === undefined && typeof message === 'number') {
    code = message
    message = undefined
  }
  const known = keepCode ? ((code as string | number) ?? 0) : Number(code) || 0
  const ownText = typeof message === 'object' && message ? JSON.stringify(message) : (message as string)
  const text = code ? await errorText(code, ownText || NETWORK_TROUBLE) : ''
  return new ApiError(text || ownText || undefined, known, refused)
}

/** Waits 1.5 s at most, so that the customer is told soon. */
async function errorText(code: unknown, msg: string): Promise<string> {
  const question = new URLSearchParams({ code: String(code), msg, appKey: settings.errorTextAppKey })
  const patience = new AbortController()
  const timer = setTimeout(() => patience.abort(), 1500)
  try {
    const reply = await fetch(`${settings.errorTextService}?${question}`, {
      credentials: 'omit',
      signal: patience.signal,
    })
    const { text } = (await reply.json()) as { text?: unknown }
    return typeof text === 'string' ? text : ''
  } catch {
    return ''
  } finally {
    clearTimeout(timer)
  }
}
