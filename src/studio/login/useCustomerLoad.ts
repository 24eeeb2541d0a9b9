import { Outdated } from '@/core/apiError'
import { unlessLeft } from '@/core/navigation/presence'
import { onPageShow } from '@/core/navigation/stack'
import { useLoad } from '@/core/useLoad'
import { useUser } from '../user/store'
import { ensureLogin } from './login'
import { useLinkLogin } from './useLinkLogin'

interface Options {
  atEveryShow?: boolean
  /** False when the address contains nothing that belongs to a customer. */
  needsCustomer?: boolean
}

/**
 * `useLoad` for the customer's data on a page that a link can open without a login. Opens the login pages if
 * needed, and loads when the customer is back. After they have declined, it does not ask again.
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
