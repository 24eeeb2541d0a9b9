import { until } from '@vueuse/core'
import { ignoreApiError } from '@/core/apiError'
import { appRouter } from '@/core/navigation/appRouter'
import { isOnScreen, onPageShow, usePage } from '@/core/navigation/stack'
import { useExclusive } from '@/core/useExclusive'
import { ensureLogin } from '@/studio/login/login'
import { useLinkLogin } from '@/studio/login/useLinkLogin'
import { useUser } from '@/studio/user/store'

/**
 * Runs `run` each time the page is shown to a logged-in customer. Visitors are sent to the login, and back to
 * the previous page if they decline. When the session ends later, the page keeps its content, and the next
 * tap asks for a login.
 */
export function onShowToCustomer(run: () => unknown) {
  const page = usePage()
  const user = useUser()
  const linkLogin = useLinkLogin()
  let hasAsked = false
  let hasRun = false
  const runForCustomer = () => {
    hasRun = true
    run()
  }

  /** The silent login is tried again by itself until it gets an answer. */
  async function untilAnswered(failure: Error) {
    ignoreApiError(failure)
    await until(() => user.isUnanswered).toBe(false)
    return linkLogin()
  }

  const { run: show } = useExclusive(async () => {
    if (await linkLogin().catch(untilAnswered)) return runForCustomer()
    if (hasRun || !isOnScreen(page)) return
    if (hasAsked) return appRouter.back()
    hasAsked = true
    if (await ensureLogin()) runForCustomer()
  })
  onPageShow(show)
}
