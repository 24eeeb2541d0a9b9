import { watch } from 'vue'
import { sensors } from '@/core/analytics'
import { ApiError, ignoreApiError, Outdated } from '@/core/apiError'
import { ACCOUNT_BRAND, inWechat } from '@/core/host'
import { appRouter } from '@/core/navigation/appRouter'
import { unlessLeft, untilBackOn } from '@/core/navigation/presence'
import { type LivingPage, topPage } from '@/core/navigation/stack'
import type { Params, RouteName } from '@/core/navigation/table'
import { expectWechatReturn } from '@/core/navigation/wechatReturn'
import { whenReconnected } from '@/core/network'
import { toast, withLoading } from '@/core/notices'
import { silently } from '@/core/request'
import { session } from '@/core/session'
import { settings } from '@/core/settings'
import { forgetEverything } from '@/core/snapshot'
import { MINUTE, SECOND, storage } from '@/core/storage'
import { useUser } from '../user/store'
import { useAuth } from './store'

let running: Promise<boolean> | undefined
let failures = 0

/** Waits for a silent login, if one is running. */
export const runningLogin = () => running?.catch(ignoreApiError)

/**
 * Logs in with stored tokens. Simultaneous callers share one attempt. False when there is no valid token.
 * Rejects when no answer came, and tries again later.
 */
export const silentLogin = () =>
  (running ??= session.renew(tryStoredTokens()).finally(() => (running = undefined)))

async function tryStoredTokens() {
  const user = useUser()
  try {
    const worked = await useAuth().loginByToken()
    Object.assign(user, { isUnanswered: false, showLoginTip: !worked })
    if (worked) {
      sensors.login(user.base.id!)
      sensors.track('loginResult', { register_method: '自动登录', is_success: true, fail_reason: '' })
    }
    return worked
  } catch (failure) {
    if (!(failure instanceof Outdated)) {
      user.isUnanswered = true
      whenReconnected(() => void silently(silentLogin).catch(ignoreApiError), ++failures)
    }
    throw failure
  }
}

/**
 * Tries a silent login behind the overlay. True when the login pages are needed. False also when no answer
 * came, since the login pages would not help then.
 */
export const needsLoginPages = () =>
  unlessLeft(withLoading('登录中', silentLogin)).then(worked => !worked, ignoreApiError)

/** Opens the login pages, unless a silent login works. Returns to this page, or to `returnUrl`. */
export async function toLogin(params?: Params) {
  if (useUser().isLoggedIn || (await needsLoginPages())) return openLogin(params)
}

function openLogin(params?: Params) {
  // forget the page that an earlier, unfinished login was for
  useAuth().rejectRouter = ''
  return appRouter.push('welcome', params)
}

/**
 * Logs in silently, or with WeChat's own sign-in, which leaves the app. False when the login pages are
 * needed.
 */
export async function checkAuth() {
  if (useUser().isLoggedIn) return true
  const worked = await unlessLeft(withLoading('登录中', silentLogin))
  return worked || (inWechat && askWechat())
}

/** True when the customer is logged in. Otherwise it opens the login pages. */
export async function ensureLogin(): Promise<boolean> {
  if (!(await checkAuth())) void openLogin()
  return useUser().isLoggedIn
}

export const LOGIN_PAGES: readonly string[] = ['welcome', 'login', 'smsCodeLogin'] satisfies RouteName[]

/** Where and when the customer last declined to log in. */
let declined: { on?: LivingPage; at: number } = { at: 0 }
let regaining: Promise<boolean> | undefined
/** The latest tap of the calls that wait for the login, or 0. */
let lastTap = 0

/**
 * Called after a 401. Logs in silently or opens the login pages, once for all calls of a page. True when the
 * customer is logged in and back on the page.
 */
export function regainLogin(tap: number) {
  lastTap = Math.max(lastTap, tap)
  return (regaining ??= regain().finally(() => {
    regaining = undefined
    lastTap = 0
  }))
}

/**
 * When a silent login last followed a 401. Each one loads the customer's data, so if a service refuses even a valid
 * token, logging in again and again would flood the back end. A tap tries again: the session can have ended once more.
 */
let regainedAt = -Infinity

async function regain() {
  const isRecent = performance.now() - regainedAt < 10 * SECOND
  if (useUser().isLoggedIn && isRecent && lastTap < regainedAt) return true
  const before = useUser().base.id
  if (await silentLogin()) {
    regainedAt = performance.now()
    // the page belongs to another customer
    if (before && before !== useUser().base.id) void appRouter.push('home')
    return true
  }

  const page = topPage()
  if (!page || LOGIN_PAGES.includes(page.routeName)) return false
  // The login pages open again only for a tap after the customer has declined. Without a tap, they never open over a
  // tab, nor on the page where the customer has declined.
  if (lastTap ? lastTap < declined.at : page.row.tab || page === declined.on) return false
  await openLogin()
  // a link from outside the app can open another tab, which closes the login pages
  await untilBackOn(page, { orOnTab: true })
  const { isLoggedIn } = useUser()
  if (!isLoggedIn) declined = { on: page, at: performance.now() }
  return isLoggedIn
}

/**
 * Signs out at the back end, then in the app. False when the back end failed; the customer then stays logged
 * in. `wipe` also clears the phone's storage. `regardless` signs out in any case, for a cancelled account.
 */
export async function signOut({ wipe = false, regardless = false } = {}) {
  try {
    await withLoading('', () => useAuth().userSignOut())
  } catch (failure) {
    if (!(failure instanceof ApiError)) throw failure
    if (!regardless) {
      toast(failure.message)
      return false
    }
    useAuth().resetUser()
  }
  if (wipe) forgetEverything()
  return true
}

/** Pages that ask for a login after a failed sign-in at WeChat. */
const ASKING: readonly string[] = ['home', 'orderList', 'profile', 'prodDetail'] satisfies RouteName[]
/** Asks as well, but has no route name. */
const OLDER_PRODUCT_PAGE = '/pagesA/product/prodDetail/index'

/** Opens the login page when the customer returns from WeChat's sign-in without being logged in. */
export function askAgainAfterWechat(): void {
  const page = topPage()
  // without any token, the login fails before the first page is open
  if (!page) return void watch(topPage, askAgainAfterWechat, { once: true })
  const asks = ASKING.includes(page.routeName) || page.row.page === OLDER_PRODUCT_PAGE
  if (!storage.get('hasWxAuth') || !asks) return
  storage.remove('hasWxAuth')
  void toLogin()
}

/** Opens WeChat's sign-in. False if the previous attempt was less than a minute ago, since it has failed. */
function askWechat() {
  if (storage.get<number>('authNum')) {
    storage.remove('authNum')
    return false
  }
  storage.set('authNum', 1, MINUTE)
  storage.set('hasWxAuth', true, MINUTE)
  expectWechatReturn()
  // the app returns to this page after the sign-in
  if (location.hash.startsWith('#/')) storage.set('retureHash', encodeURIComponent(location.hash), MINUTE)

  const here = encodeURIComponent(location.origin + location.pathname)
  const entry = new URL(`${settings.mainGateways[0]}user_auth/wechat/url`, location.href).href
  location.href = `${entry}?brand=${ACCOUNT_BRAND}&url=${here}&scopes=snsapi_userinfo`
  return true
}
