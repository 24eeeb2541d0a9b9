import { reportError } from './reportError'
import { settings } from './settings'

const NETWORK_TROUBLE = '网络异常，请切换网络后重试～'

/** The one failure of every back-end call. Its message has been shown before the caller sees it. */
export class ApiError extends Error {
  override name = 'ApiError'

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

/** The reply is nobody's concern any more: its page was left, or its session has ended. Nothing was shown. */
export class Outdated extends ApiError {}

/** The back end does not know who calls, and has done nothing. */
export const lacksLogin = (failure: unknown): failure is ApiError =>
  failure instanceof ApiError && String(failure.code) === '401'

/** The back end has said no to the thing itself. After silence or a lost login, nobody knows how it stands. */
export const isRefusal = (failure: unknown): failure is ApiError =>
  failure instanceof ApiError && failure.refused && !lacksLogin(failure)

/** No answer came: what was asked for may have been done all the same. */
export const isSilence = (failure: unknown): failure is ApiError =>
  failure instanceof ApiError && !failure.refused && !(failure instanceof Outdated)

/**
 * The one way to go on after a failure: `load().catch(ignoreApiError)`. The customer has seen why a call
 * failed; anything else is an error of our own, and is reported.
 */
export function ignoreApiError(failure: unknown): undefined {
  if (!(failure instanceof ApiError)) reportError(failure)
}

/** Makes the failure of a call, in the words that the error-text service has for its code. */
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

/** The service gets a short while: a late word is worth less than a quick one. */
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
