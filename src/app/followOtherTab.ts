import { ignoreApiError } from '@/core/apiError'
import { appRouter } from '@/core/navigation/appRouter'
import { topPage } from '@/core/navigation/stack'
import { confirm, withLoading } from '@/core/notices'
import { retryPage } from '@/core/pageLoads'
import { getToken, session, setToken } from '@/core/session'
import { forgetUser } from '@/core/snapshot'
import { userData } from '@/core/userData'
import { leaveLogin } from '@/studio/login/finishLogin'
import { LOGIN_PAGES, silentLogin } from '@/studio/login/login'
import { useAuth } from '@/studio/login/store'
import { fetchUserInfo } from '@/studio/user/api'
import { useUser } from '@/studio/user/store'

let following: Promise<boolean> | undefined

/**
 * Another tab has signed out or logged in a customer. True if this one can keep its page. Otherwise it closes all
 * pages and starts anew.
 */
export const followOtherTab = () => (following ??= follow().finally(() => (following = undefined)))

async function follow() {
  if (await canStay()) {
    goOn()
    return true
  }
  await withLoading('', () => appRouter.replaceAll('home'))
  // the customer has gone to another page meanwhile, so the next call tries again
  if (!topPage()?.row.tab) return false
  useUser().forgetCustomer()
  // not by the account token, which the other tab may still have to replace
  if (getToken()) await useAuth().loginByLoginToken(getToken()).catch(ignoreApiError)
  // the token tells it even when the login here got no answer
  const change = getToken() ? '登录了另一个账号' : '退出登录'
  void confirm({ content: `您已在其他页面${change}，这里也随之更新`, showCancel: false })
  return false
}

/** For a page that has waited for a login. */
function goOn() {
  const page = topPage()
  if (!page || !useUser().isLoggedIn) return
  // the welcome page is the first of the login pages
  if (LOGIN_PAGES.includes(page.routeName)) void leaveLogin(page.routeName === 'welcome' ? 1 : 2)
  else retryPage(page)
}

async function canStay() {
  // also known after the login has expired
  const customer = useUser().base.id
  const isVisitor = !session.hasToken() && !(customer && userData.isReplaced())
  if (isVisitor) return logInToo(customer)
  // the other tab can have found out meanwhile that it is the same customer
  return !userData.isReplaced() || (userData.isUndecided() && isSameCustomer())
}

/** A visitor's page can go on with the new login, unless it still shows another customer's data. */
async function logInToo(customer?: number) {
  // called again once the other tab knows its customer
  if (getToken() && userData.isUndecided()) return true
  if (userData.isReplaced()) forgetUser()
  await silentLogin().catch(ignoreApiError)
  return !customer || customer === useUser().base.id
}

/** When the session has expired, customers log in again in one tab, and go on writing in the other. */
async function isSameCustomer() {
  const token = getToken()
  const user = token && (await withLoading('', () => fetchUserInfo({ token })).catch(ignoreApiError))
  if (!user || user.base.id !== useUser().base.id || token !== getToken()) return false
  setToken(token)
  userData.setOwner(user.base.id)
  return true
}
