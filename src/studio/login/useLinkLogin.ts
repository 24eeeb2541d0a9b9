import { watch } from 'vue'
import { ApiError, ignoreApiError, Outdated } from '@/core/apiError'
import { loginTokenIn } from '@/core/navigation/linkTokens'
import { usePage } from '@/core/navigation/stack'
import { toast } from '@/core/notices'
import { getToken } from '@/core/session'
import { useUser } from '../user/store'
import { runningLogin, silentLogin } from './login'
import { useAuth } from './store'

/** Each token is used once, so that an old link cannot undo a sign-out. */
const tries = new Map<string, Promise<unknown>>()

async function tryToken(token: string) {
  try {
    await useAuth().loginByXStreamId(token)
  } catch (failure) {
    ignoreApiError(failure)
    if (!(failure instanceof ApiError) || failure instanceof Outdated) return
    // more precise than "请先登录", since the page may not need a login
    if (String(failure.code) === '401') toast('链接中的登录信息已过期')
    // without an answer, the token may still be valid
    else if (!failure.refused) tries.delete(token)
  }
}

/**
 * For pages whose link may carry a login token. Await it before the first call for the customer; it tells
 * whether somebody is logged in. With `keepsCustomer`, the token is ignored when somebody is logged in.
 */
export function useLinkLogin({ keepsCustomer = false } = {}) {
  const page = usePage()
  const user = useUser()

  async function linkLogin() {
    const token = loginTokenIn(page.params)
    if (keepsCustomer && (user.isLoggedIn || (await silentLogin()))) return true
    if (token && !tries.has(token)) {
      const isCurrent = token === getToken()
      tries.set(token, isCurrent ? Promise.resolve() : tryToken(token))
    }
    if (token) await tries.get(token)
    await (user.isLoggedIn ? runningLogin() : silentLogin())
    return user.isLoggedIn
  }

  // a new link can open a tab page that is already there
  watch(
    () => loginTokenIn(page.params),
    token => token && linkLogin(),
  )
  return linkLogin
}
