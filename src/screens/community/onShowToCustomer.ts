import { appRouter } from '@/core/navigation/appRouter'
import { isOnScreen, onPageShow, usePage } from '@/core/navigation/stack'
import { ensureLogin } from '@/studio/login/login'
import { useLinkLogin } from '@/studio/login/useLinkLogin'

/**
 * Runs `run` each time the page is shown to a logged-in customer. Visitors are sent to the login, and back to
 * the previous page if they decline. When the session ends later, the page keeps its content, and the next
 * tap asks for a login.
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
