import { Outdated } from '@/core/apiError'
import { unlessLeft } from '@/core/navigation/presence'
import { onPageShow } from '@/core/navigation/stack'
import { useLoad } from '@/core/useLoad'
import { useUser } from '../user/store'
import { ensureLogin } from './login'
import { useLinkLogin } from './useLinkLogin'

interface Options {
  atEveryShow?: boolean
  /** False where the page's address names nothing of a customer. */
  needsCustomer?: boolean
}

/**
 * The customer's data, on a page that any link may open. A stranger is sent to log in, and the page loads when
 * they are back; one who has declined is not sent there again.
 */
export function useCustomerLoad<T>(
  load: () => Promise<T>,
  { atEveryShow, needsCustomer = true }: Options = {},
) {
  const linkLogin = useLinkLogin()
  const user = useUser()

  const state = useLoad(async () => {
    if (needsCustomer && !(await unlessLeft(linkLogin())) && !(await ensureLogin())) throw new Outdated()
    return load()
  })
  onPageShow(() => {
    const isDue = state.status === 'failed' || (atEveryShow && state.status === 'done')
    if (isDue && user.isLoggedIn) void state.reload()
  })
  return state
}
