import { Outdated } from '@/core/apiError'
import { onPageShow } from '@/core/navigation/stack'
import { useLoad } from '@/core/useLoad'
import { ensureLogin } from '@/studio/login/login'
import { useLinkLogin } from '@/studio/login/useLinkLogin'
import { useUser } from '@/studio/user/store'

/** The load of a page that a link may open. `needCustomer` sends a visitor to the login; back here, it goes on. */
export function useCustomerLoad<T>(load: (needCustomer: () => Promise<void>) => Promise<T>) {
  const linkLogin = useLinkLogin()

  async function needCustomer() {
    if (!(await linkLogin()) && !(await ensureLogin())) throw new Outdated()
  }

  const loaded = useLoad(() => load(needCustomer))
  onPageShow(() => loaded.status === 'failed' && useUser().isLoggedIn && loaded.reload())
  return loaded
}
