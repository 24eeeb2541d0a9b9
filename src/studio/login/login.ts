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
import { session } from '@/core/session'
import { settings } from '@/core/settings'
import { forgetEverything } from '@/core/snapshot'
import { MINUTE, SECOND, storage } from '@/core/storage'
import { useUser } from '../user/store'
import { useAuth } from './store'

let running: Promise<boolean> | undefined

/** Waits for the silent login that is on its way, if one is. */
export const runningLogin = () => running?.catch(ignoreApiError)

/**
 * Logs in without the customer's help, once for all who ask at the same time. False means that nobody is logged
 * in. Without an answer nobody knows: then it fails, and is tried again when the network is back.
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
      whenReconnected(() => void silentLogin().catch(ignoreApiError))
    }
    throw failure
  }
}

/** Tries a silent login behind the overlay. Without an answer, the customer has read so, and stays here. */
export const isStranger = () =>
  unlessLeft(withLoading('登录中', silentLogin)).then(worked => !worked, ignoreApiError)

/** Opens the login pages for a stranger. Afterwards they are back here, or where `returnUrl` says. */
export async function toLogin(params?: Params) {
  if (useUser().isLoggedIn || (await isStranger())) return openLogin(params)
}

function openLogin(params?: Params) {
  // a page that an earlier visitor of the login pages wanted is no longer asked for
  useAuth().rejectRouter = ''
  return appRouter.push('welcome', params)
}

/**
 * Logs a stranger in without the login pages: true when that worked, or when they are on the way to WeChat's own
 * sign-in. False when only the login pages are left.
 */
export async function checkAuth() {
  if (useUser().isLoggedIn) return true
  const worked = await unlessLeft(withLoading('登录中', silentLogin))
  return worked || (inWechat && askWechat())
}

/** True when somebody is logged in. Otherwise the customer is on the way to log in. */
export async function ensureLogin(): Promise<boolean> {
  if (!(await checkAuth())) void openLogin()
  return useUser().isLoggedIn
}

const LOGIN_PAGES: readonly string[] = ['welcome', 'login', 'smsCodeLogin'] satisfies RouteName[]

/** The page on which the customer has gone back from the login pages. */
let declinedOn: LivingPage | undefined
let tappedAt = -Infinity
addEventListener('click', () => (tappedAt = performance.now()), { capture: true })

let regaining: Promise<boolean> | undefined

/**
 * The back end does not know who calls. Without a silent login, the login pages open over the page, once for all
 * its calls. True when the customer is logged in and back on the page.
 */
export const regainLogin = () => (regaining ??= regain().finally(() => (regaining = undefined)))

async function regain() {
  const followsTap = performance.now() - tappedAt < SECOND
  const before = useUser().base.id
  if (await silentLogin()) {
    // the page on top belongs to the customer before
    if (before && before !== useUser().base.id) void appRouter.push('home')
    return true
  }

  const page = topPage()
  if (!page || LOGIN_PAGES.includes(page.routeName)) return false
  // by itself, a tab shows itself to a guest, and a page that loads at each show lets them go back
  if (!followsTap && (page.row.tab || page === declinedOn)) return false
  await openLogin()
  await untilBackOn(page)
  const { isLoggedIn } = useUser()
  if (!isLoggedIn) declinedOn = page
  return isLoggedIn
}

/**
 * Signs out, at the back end first: true when that worked. Otherwise the customer stays as they are. `wipe`
 * also empties the phone's storage, with the city and all else that is not theirs alone. `regardless` is for
 * an account that is gone: it is forgotten here whatever the back end answers.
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

/** Pages that sent the customer to WeChat and cannot go on when they come back as a stranger. */
const ASKING: readonly string[] = ['home', 'orderList', 'profile', 'prodDetail'] satisfies RouteName[]
/** So does this one, which has no route. */
const OLDER_PRODUCT_PAGE = '/pagesA/product/prodDetail/index'

/** After a start that could not log in: whoever comes back from WeChat's sign-in gets the login page. */
export function askAgainAfterWechat(): void {
  const page = topPage()
  // without any token the login has failed before the first page is there
  if (!page) return void watch(topPage, askAgainAfterWechat, { once: true })
  const asks = ASKING.includes(page.routeName) || page.row.page === OLDER_PRODUCT_PAGE
  if (!storage.get('hasWxAuth') || !asks) return
  storage.remove('hasWxAuth')
  void toLogin()
}

/** Leaves for WeChat's own sign-in, once a minute: a second failure in a row needs the login page. */
function askWechat() {
  if (storage.get<number>('authNum')) {
    storage.remove('authNum')
    return false
  }
  storage.set('authNum', 1, MINUTE)
  storage.set('hasWxAuth', true, MINUTE)
  expectWechatReturn()
  // the start of the app comes back to this page
  if (location.hash.startsWith('#/')) storage.set('retureHash', encodeURIComponent(location.hash), MINUTE)

  const here = encodeURIComponent(location.origin + location.pathname)
  const entry = new URL(`${settings.mainGateways[0]}user_auth/wechat/url`, location.href).href
  location.href = `${entry}?brand=${ACCOUNT_BRAND}&url=${here}&scopes=snsapi_userinfo`
  return true
}
