import { ApiError, lacksLogin, Outdated } from './apiError'
import { type Call, exchange, isElsewhere } from './exchange'
import { isSilentCode } from './failureCodes'
import type { HttpReply } from './http'
import { notices, toast } from './notices'
import { getToken, session } from './session'
import { settings } from './settings'

export interface CallOptions extends Pick<Call, 'loginRequest' | 'keepNulls'> {
  /** Finds out who the customer is, so it cannot wait for a login. */
  partOfLogin?: boolean
  /** Sent in place of the customer's own login token. */
  token?: string
}

interface ReadOptions extends CallOptions {
  /** Changes something although it looks like a read: never sent twice. */
  once?: boolean
}

// Each verb gives the payload, or rejects with an `ApiError` after its message was shown.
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
/** Requests only the headers, and returns the whole reply. */
export const head = (path: string, data?: object, options?: CallOptions) =>
  request<HttpReply>({ method: 'HEAD', path, data, repeatable: true, keepNulls: true, ...options })

let askForLogin = () => Promise.resolve(false)
/**
 * Sets how the customer logs in again after a 401. It gives true when the customer is logged in, and rejects when the
 * back end could not be asked.
 */
export const whenLoginIsLost = (run: () => Promise<boolean>) => (askForLogin = run)

/** Makes a call for the customer of this moment. The next customer never gets its reply. */
async function request<T>(call: Call & CallOptions): Promise<T> {
  let caller = callerOf(call)
  let reply = await exchange(call, caller.token)

  if (lacksLogin(reply) && caller.canLogIn) {
    const isLoggedIn = await logInAgain(caller)
    if (!caller.hasLeft()) {
      if (!isLoggedIn) throw reply
      // the refused call has changed nothing, so a write may be sent again, too
      caller = callerOf(call)
      reply = await exchange(call, caller.token)
    }
  }

  if (caller.hasLeft()) return readForNextCustomer(call)
  if (reply instanceof ApiError) throw showFailure(reply, call)
  return reply.value as T
}

/** Who makes the call, and whether they are still the customer of this phone. */
function callerOf({ path, token, loginRequest, partOfLogin }: Call & CallOptions) {
  const isLogin = loginRequest || partOfLogin
  // other hosts must not get the login token
  const isCustomer = token === undefined && !isElsewhere(path)
  const ownToken = isCustomer ? getToken() : (token ?? '')
  const isOver = session.note()
  return {
    token: ownToken,
    canLogIn: isCustomer && !isLogin,
    hasLeft: () => isCustomer && (!!isLogin || !!ownToken) && isOver(),
  }
}

async function logInAgain({ token, hasLeft }: ReturnType<typeof callerOf>) {
  await session.renewed()
  if (hasLeft()) return false
  // another call may have renewed the token meanwhile
  const hasNewToken = ![token, ''].includes(getToken())
  return hasNewToken || askForLogin()
}

/** The page may be open still and show public data, so a read is made again. Its failure is not shown. */
async function readForNextCustomer<T>(call: Call & CallOptions): Promise<T> {
  if (!call.repeatable || call.loginRequest || call.partOfLogin) throw new Outdated()
  const caller = callerOf(call)
  const reply = await exchange(call, caller.token)
  if (caller.hasLeft()) return readForNextCustomer(call)
  if (reply instanceof ApiError) throw new Outdated()
  return reply.value as T
}

/** Shows the message, unless the page has an answer of its own. */
function showFailure(failure: ApiError, { path, token }: Call & CallOptions) {
  const isPageAnswer = isSilentCode(failure.code) || (token !== undefined && lacksLogin(failure))
  // a background load without a network must not cover "加购成功"
  const isCovered = !failure.refused && notices.toast
  if (isPageAnswer || isCovered) return failure

  const isCrop = failure.refused && path.startsWith(settings.cropService)
  toast(isCrop ? '裁剪失败、请选择原图裁剪' : failure.message, { duration: 1500 })
  failure.shown = true
  return failure
}
