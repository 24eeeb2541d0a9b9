import { ApiError, ignoreApiError, lacksLogin, Outdated } from './apiError'
import { isSilentCode } from './failureCodes'
import { type Call, callGateway, isOtherHost } from './gatewayCall'
import type { HttpReply } from './http'
import { isOnScreen, topPage } from './navigation/stack'
import { notices, toast } from './notices'
import { followLogin } from './otherTabs'
import { getToken, session } from './session'
import { settings } from './settings'
import { SECOND } from './storage'
import { userData } from './userData'

export interface CallOptions extends Pick<Call, 'loginRequest' | 'keepNulls'> {
  /** A part of the login, so it must not wait for a login. */
  partOfLogin?: boolean
  /** Sent in place of the customer's own login token. */
  token?: string
}

interface ReadOptions extends CallOptions {
  /** Never sent twice, since the call changes something. */
  once?: boolean
}

// These functions resolve with the payload, or reject with an `ApiError` after its message was shown.
export const get = <T>(path: string, data?: object, options?: ReadOptions) =>
  request<T>({ method: 'GET', path, data, repeatable: !options?.once, ...options })
/** A POST that only reads. */
export const read = <T>(path: string, data?: object, options?: ReadOptions) =>
  request<T>({ method: 'POST', path, data, repeatable: !options?.once, ...options })
export const post = <T>(path: string, data?: object, options?: CallOptions) =>
  request<T>({ method: 'POST', path, data, ...options })
export const put = <T>(path: string, data?: object, options?: CallOptions) =>
  request<T>({ method: 'PUT', path, data, ...options })
export const del = <T>(path: string, data?: object, options?: CallOptions) =>
  request<T>({ method: 'DELETE', path, data, ...options })
/**
 * Requests only the headers, and resolves with the whole reply.
 * @unused
 */
export const head = (path: string, data?: object, options?: CallOptions) =>
  request<HttpReply>({ method: 'HEAD', path, data, repeatable: true, keepNulls: true, ...options })

let isSilent = false
/**
 * Makes calls that the customer has not asked for, so they show no message when they fail. Only for those that
 * `run` makes before its first `await`.
 */
export function silently<T>(run: () => T): T {
  const before = isSilent
  isSilent = true
  try {
    return run()
  } finally {
    isSilent = before
  }
}

let tappedAt = -Infinity
addEventListener('click', () => (tappedAt = performance.now()), { capture: true })

/** `tap` is when the customer tapped for the refused call, or 0 without a tap. */
type AskForLogin = (tap: number) => Promise<boolean>
type SilentLogin = () => Promise<boolean>
let askForLogin: AskForLogin = () => Promise.resolve(false)
let logInSilently: SilentLogin = () => Promise.resolve(false)
/**
 * Sets how the customer logs in again: after a 401, and silently, when the login token has expired over night. Both
 * resolve with whether the customer is logged in, and reject if the back end did not answer.
 */
export const whenLoginIsLost = (ask: AskForLogin, silent: SilentLogin) =>
  ([askForLogin, logInSilently] = [ask, silent])

/** Makes a call for the current customer. The next customer never gets the reply: it is dropped. */
async function request<T>(call: Call & CallOptions): Promise<T> {
  const page = topPage()
  const tap = performance.now() - tappedAt < SECOND ? tappedAt : 0
  const failQuietly = isSilent
  let sender = senderOf(call)
  // many calls work without a token, too, but are answered as to a visitor
  if (sender.canLogIn && !sender.token && session.hasToken() && !userData.isReplaced()) {
    await logInSilently().catch(ignoreApiError)
    if (sender.hasLeft()) return repeatForNextCustomer(call)
    sender = senderOf(call)
  }
  // asked without `await`: at the start, a call must run at once to find the reply that came early
  if (sender.canLogIn && userData.isReplaced()) {
    if (!(await followLogin()) && !call.repeatable) throw new Outdated()
    sender = senderOf(call)
  }
  let reply = await callGateway(call, sender.token)

  if (lacksLogin(reply) && sender.canLogIn) {
    const isLoggedIn = await logInAgain(sender, tap)
    if (!sender.hasLeft() && !userData.isReplaced()) {
      if (!isLoggedIn) throw reply
      // the refused call has changed nothing, so even a write can be sent again
      sender = senderOf(call)
      reply = await callGateway(call, sender.token)
    }
  }

  if (sender.hasLeft()) return repeatForNextCustomer(call)
  if (reply instanceof ApiError) {
    reply.isHere = () => !page || isOnScreen(page)
    throw failQuietly ? reply : showFailure(reply, call)
  }
  return reply.value as T
}

/** The login token for a call, and whether the customer who makes it is still logged in. */
function senderOf({ path, token, loginRequest, partOfLogin }: Call & CallOptions) {
  const isLogin = loginRequest || partOfLogin
  // other hosts must not get the login token
  const isCustomer = token === undefined && !isOtherHost(path)
  const ownToken = isCustomer ? getToken() : (token ?? '')
  const isOver = session.watchEnd()
  // the token can have expired
  const isVisitor = !isLogin && !ownToken && !session.hasToken()
  return {
    token: ownToken,
    canLogIn: isCustomer && !isLogin,
    hasLeft: () => isCustomer && !isVisitor && isOver(),
  }
}

async function logInAgain({ token, hasLeft }: ReturnType<typeof senderOf>, tap: number) {
  await session.renewed()
  if (hasLeft()) return false
  // another call may have renewed the token meanwhile
  const hasNewToken = ![token, ''].includes(getToken())
  return hasNewToken || askForLogin(tap)
}

/** Repeats a read for the next customer, because its page can still be open. Shows no error. */
async function repeatForNextCustomer<T>(call: Call & CallOptions): Promise<T> {
  if (!call.repeatable || call.loginRequest || call.partOfLogin) throw new Outdated()
  const sender = senderOf(call)
  const reply = await callGateway(call, sender.token)
  if (sender.hasLeft()) return repeatForNextCustomer(call)
  if (reply instanceof ApiError) throw new Outdated()
  return reply.value as T
}

/** Shows the message, unless the page handles the error. */
function showFailure(failure: ApiError, { path, token }: Call & CallOptions) {
  const isHandledByPage = isSilentCode(failure.code) || (token !== undefined && lacksLogin(failure))
  // Without a network, a background load must not replace a toast such as "加购成功", nor may a call of a page
  // that the customer has left ask for another try on this one.
  const isOutOfPlace = !failure.refused && (notices.toast || !failure.isHere())
  if (isHandledByPage || isOutOfPlace) return failure

  const isCrop = failure.refused && path.startsWith(settings.cropService)
  toast(isCrop ? '裁剪失败、请选择原图裁剪' : failure.message, { duration: 1500 })
  failure.shown = true
  return failure
}
