import { appRouter } from '@/core/navigation/appRouter'
import { isOnScreen, onPageShow, usePage } from '@/core/navigation/stack'
import { ensureLogin } from '@/studio/login/login'
import { useLinkLogin } from '@/studio/login/useLinkLogin'

/**
 * Runs each time the page shows with somebody logged in. A guest is sent to the login; for one who comes back
 * as a guest there is nothing here, so they go further back. When the session ends later, the page stays with
 * what was written on it, and the next tap asks for a login.
 */
export function onShowToCustomer(run: () => unknown) {
  const page = usePage()
  const linkLogin = useLinkLogin()
  let hasAsked = false
  let hasRun = false
  const runForCustomer = () => {
    hasRun = true
    run()
  }

  onPageShow(async () => {
    if (await linkLogin()) return runForCustomer()
    if (hasRun || !isOnScreen(page)) return
    if (hasAsked) return appRouter.back()
    hasAsked = true
    if (await ensureLogin()) runForCustomer()
  })
}
