import { ignoreApiError } from '@/core/apiError'
import { appRouter } from '@/core/navigation/appRouter'
import { topPage } from '@/core/navigation/stack'
import { confirm, withLoading } from '@/core/notices'
import { getToken } from '@/core/session'
import { userData } from '@/core/userData'
import { useAuth } from '@/studio/login/store'
import { fetchUserInfo } from '@/studio/user/api'
import { useUser } from '@/studio/user/store'

let following: Promise<boolean> | undefined

/**
 * Another tab has signed out or logged in somebody else, so this one closes its pages and starts anew. True if
 * nothing had to change, since it is the same customer.
 */
export const followOtherTab = () => (following ??= follow().finally(() => (following = undefined)))

async function follow() {
  // known meanwhile, while this file was loading
  if (!userData.isReplaced()) return true
  if (userData.isUndecided() && (await isSameCustomer())) return true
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

/** When the session has expired, customers log in again in one tab, and go on writing in the other. */
async function isSameCustomer() {
  const token = getToken()
  const user = token && (await withLoading('', () => fetchUserInfo({ token })).catch(ignoreApiError))
  if (!user || user.base.id !== useUser().base.id || token !== getToken()) return false
  userData.setOwner(user.base.id)
  return true
}
