import { watch } from 'vue'
import { ApiError, ignoreApiError, Outdated } from '@/core/apiError'
import { loginTokenIn } from '@/core/navigation/linkTokens'
import { usePage } from '@/core/navigation/stack'
import { toast } from '@/core/notices'
import { getToken } from '@/core/session'
import { useUser } from '../user/store'
import { runningLogin, silentLogin } from './login'
import { useAuth } from './store'

/** Each token has one try: one that was used does not undo a later sign-out. */
const tries = new Map<string, Promise<unknown>>()

async function tryToken(token: string) {
  try {
    await useAuth().loginByXStreamId(token)
  } catch (failure) {
    ignoreApiError(failure)
    if (!(failure instanceof ApiError) || failure instanceof Outdated) return
    // in place of "log in first": the page may need no login
    if (String(failure.code) === '401') toast('链接中的登录信息已过期')
    // without an answer, the token may still be good
    else if (!failure.refused) tries.delete(token)
  }
}

/**
 * For a page that needs the customer although its route asks for no login. It awaits the answer before its
 * first call for them, and learns whether somebody is logged in: by the token of its link, or silently.
 * With `keepsCustomer` the token is only for a guest.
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

  // a tab lives on, and a new link may lead to it while it shows
  watch(
    () => loginTokenIn(page.params),
    token => token && linkLogin(),
  )
  return linkLogin
}
