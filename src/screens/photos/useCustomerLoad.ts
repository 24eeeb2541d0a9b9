import { Outdated } from '@/core/apiError'
import { unlessLeft } from '@/core/navigation/presence'
import { onPageShow } from '@/core/navigation/stack'
import { useLoad } from '@/core/useLoad'
import { ensureLogin } from '@/studio/login/login'
import { useLinkLogin } from '@/studio/login/useLinkLogin'
import { useUser } from '@/studio/user/store'

/**
 * The load of a page that any link may open. A stranger is sent to log in, and the page loads when they are
 * back; one who has declined is not sent there again.
 */
export function useCustomerLoad<T>(load: () => Promise<T>, { atEveryShow = false } = {}) {
  const linkLogin = useLinkLogin()
  const user = useUser()

  const state = useLoad(async () => {
    if (!(await unlessLeft(linkLogin())) && !(await ensureLogin())) throw new Outdated()
    return load()
  })
  onPageShow(() => {
    const isDue = state.status === 'failed' || (atEveryShow && state.status === 'done')
    if (isDue && user.isLoggedIn) void state.reload()
  })
  return state
}

export const NO_SUCH_PHOTO = { picture: 'photo', text: '没有找到这张照片' }
