import { appRouter } from '@/core/navigation/appRouter'
import { isOnScreen, onPageShow, usePage } from '@/core/navigation/stack'
import { ensureLogin } from '@/studio/login/login'
import { useLinkLogin } from '@/studio/login/useLinkLogin'

/**
 * Runs each time the page shows with somebody logged in. A guest is sent to the login; for one who comes back
 * as a guest there is nothing here, so they go further back.
 */
export function onShowToCustomer(run: () => unknown) {
  const page = usePage()
  const linkLogin = useLinkLogin()
  let hasAsked = false

  onPageShow(async () => {
    if (await linkLogin()) return run()
    if (!isOnScreen(page)) return
    if (hasAsked) return appRouter.back()
    hasAsked = true
    if (await ensureLogin()) run()
  })
}
