import { delay } from 'es-toolkit'
import { watch } from 'vue'
import { ApiError, ignoreApiError, lacksLogin, Outdated } from '@/core/apiError'
import { loginTokenIn } from '@/core/navigation/linkTokens'
import { usePage } from '@/core/navigation/stack'
import type { PageParams } from '@/core/navigation/table'
import { toast } from '@/core/notices'
import { silently } from '@/core/request'
import { getToken } from '@/core/session'
import { SECOND } from '@/core/storage'
import { fetchUserInfo } from '../user/api'
import { useUser } from '../user/store'
import { runningLogin, silentLogin } from './login'
import { useAuth } from './store'

/** Each token is used once, so that an old link cannot undo a sign-out. */
const attempts = new Map<string, Promise<unknown>>()

async function tryToken(token: string) {
  try {
    await useAuth().loginByXStreamId(token)
  } catch (failure) {
    ignoreApiError(failure)
    if (!(failure instanceof ApiError) || failure instanceof Outdated) return
    // without an answer, the token may still be valid
    if (!failure.refused) attempts.delete(token)
    // more precise than "请先登录", since the page may not need a login
    else if (lacksLogin(failure)) toast('链接中的登录信息已过期')
  }
}

/** Logs in with the token of a link, unless it was used before. */
export async function loginByLink(params: PageParams) {
  const token = loginTokenIn(params)
  if (token && !attempts.has(token)) {
    const isCurrent = token === getToken()
    attempts.set(token, isCurrent ? Promise.resolve() : tryToken(token))
  }
  if (token) await attempts.get(token)
}

/**
 * The token of a link, to pay with its login, which can be another customer's. Undefined once it has expired, so that
 * customers pay with their own.
 */
export async function validTokenIn(params: PageParams) {
  const token = loginTokenIn(params)
  if (!token || token === getToken()) return token
  const hasExpired = silently(() => fetchUserInfo({ token })).then(() => false, lacksLogin)
  // without an answer, the token may still be valid
  return (await Promise.race([hasExpired, delay(3 * SECOND)])) ? undefined : token
}

/**
 * For pages that need the customer although their route asks for no login. Returns a function to await before
 * the first call: it logs in with the token of the link, or silently, and tells whether that worked. With
 * `keepsCustomer`, a customer who is already logged in stays logged in.
 */
export function useLinkLogin({ keepsCustomer = false } = {}) {
  const page = usePage()
  const user = useUser()

  async function linkLogin() {
    if (keepsCustomer && (user.isLoggedIn || (await silentLogin()))) return true
    await loginByLink(page.params)
    await (user.isLoggedIn ? runningLogin() : silentLogin())
    return user.isLoggedIn
  }

  // tab pages stay alive, so a new link can reach one that is already open
  watch(
    () => loginTokenIn(page.params),
    token => token && linkLogin(),
  )
  return linkLogin
}
