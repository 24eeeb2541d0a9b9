import { ignoreApiError } from '@/core/apiError'
import { appRouter } from '@/core/navigation/appRouter'
import { topPage } from '@/core/navigation/stack'
import { confirm, withLoading } from '@/core/notices'
import { getToken } from '@/core/session'
import { useAuth } from '@/studio/login/store'
import { useUser } from '@/studio/user/store'

let following: Promise<void> | undefined

/** Another tab has signed out or logged in somebody else, so this one closes its pages and starts anew. */
export const followOtherTab = () => (following ??= follow().finally(() => (following = undefined)))

async function follow() {
  await withLoading('', () => appRouter.replaceAll('home'))
  // the customer has gone to another page meanwhile, so the next call tries again
  if (!topPage()?.row.tab) return
  useUser().forgetCustomer()
  // not by the account token, which the other tab may still have to replace
  if (getToken()) await useAuth().loginByLoginToken(getToken()).catch(ignoreApiError)
  const change = useUser().isLoggedIn ? '登录了另一个账号' : '退出登录'
  void confirm({ content: `您已在其他页面${change}，这里也随之更新`, showCancel: false })
}
