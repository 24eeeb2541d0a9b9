import { onPageShow } from '@/core/navigation/stack'
import { useLoad } from '@/core/useLoad'
import { useLinkLogin } from '@/studio/login/useLinkLogin'
import { useUser } from '@/studio/user/store'

/** The customer's data, on a page whose route asks for no login. Back from the login pages, it tries again. */
export function useCustomerLoad<T>(load: () => Promise<T>) {
  const linkLogin = useLinkLogin()
  const state = useLoad(async () => {
    await linkLogin()
    return load()
  })
  onPageShow(() => state.status === 'failed' && useUser().isLoggedIn && state.reload())
  return state
}

export const ORDER_FAILED = '订单没有加载出来'
