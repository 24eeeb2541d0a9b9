import { watch } from 'vue'
import { sensors } from '@/core/analytics'
import { ApiError, ignoreApiError } from '@/core/apiError'
import { ACCOUNT_BRAND, inWechat } from '@/core/host'
import { appRouter } from '@/core/navigation/appRouter'
import { unlessLeft } from '@/core/navigation/presence'
import { topPage } from '@/core/navigation/stack'
import type { Params, RouteName } from '@/core/navigation/table'
import { expectWechatReturn } from '@/core/navigation/wechatReturn'
import { toast, withLoading } from '@/core/notices'
import { getToken, session, setToken } from '@/core/session'
import { settings } from '@/core/settings'
import { shell } from '@/core/shell/bridge'
import { forgetEverything } from '@/core/snapshot'
import { MINUTE, storage } from '@/core/storage'
import { useCart } from '../cart/store'
import { useUser } from '../user/store'
import { useAuth } from './store'

/** Opens the login pages. Afterwards the customer is back here, or where `returnUrl` says. */
export function toLogin(params?: Params) {
  // a page that an earlier visitor of the login pages wanted is no longer asked for
  useAuth().rejectRouter = ''
  return appRouter.push('welcome', params)
}

/** The back end no longer knows the customer. Their account token stays, so that a silent login can run. */
export function loseLogin() {
  useAuth().dropUser()
  useUser().showLoginTip = true
  void toLogin({ back: false })
}

let running: Promise<boolean> | undefined

/** The silent login that is on its way, if one is. */
export const runningLogin = () => running

/**
 * Logs in without the customer's help, once for all who ask at the same time. A login token that is still
 * at hand serves a caller who accepts one that nobody has checked yet.
 */
export async function silentLogin({ acceptToken = false } = {}): Promise<boolean> {
  running ??= session
    .renew(useAuth().loginByToken())
    .then(worked => worked && enter())
    .finally(() => (running = undefined))
  return (await running) || (acceptToken && !!tokenAtHand() && enter())
}

/** Loads the customer whom the login token stands for. */
async function enter() {
  try {
    const user = await useAuth().getUserInfo()
    sensors.login(user.id)
    sensors.track('loginResult', { register_method: '自动登录', is_success: true, fail_reason: '' })
    return true
  } catch (failure) {
    ignoreApiError(failure)
    return false
  }
}

/** In the native app the shell's token counts, and only that one. */
function tokenAtHand() {
  const bridge = shell()
  if (bridge?.xStreamId) setToken(bridge.xStreamId)
  return bridge ? bridge.xStreamId : getToken()
}

/**
 * Inside WeChat, logs a stranger in without the login pages: true when that worked, or when they are on the way
 * to WeChat's own sign-in. False when nothing was done.
 */
export async function checkAuth() {
  if (useUser().isLoggedIn || !inWechat) return false
  const login = withLoading('登录中', async () => {
    const worked = await silentLogin()
    if (worked) useCart().getShopCartTotalCount().catch(ignoreApiError)
    return worked
  })
  return (await unlessLeft(login)) || askWechat()
}

/** True when somebody is logged in. Otherwise the customer is on the way to log in. */
export async function ensureLogin(): Promise<boolean> {
  const user = useUser()
  if (!user.isLoggedIn && !(await checkAuth())) void toLogin()
  return user.isLoggedIn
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
