import { confirmLeaving } from '@/core/confirmLeaving'
import { appRouter } from '@/core/navigation/appRouter'
import { onBeforeLeave } from '@/core/navigation/leaveGuard'
import { unlessLeft } from '@/core/navigation/presence'
import { usePageTimers } from '@/core/navigation/usePageTimers'
import { toast, withLoading } from '@/core/notices'

/**
 * Sends a form behind the overlay, shows a success message, and goes back. Asks before the customer leaves a form
 * that `hasWords`.
 */
export function useLeaveWhenDone(hasWords: () => boolean) {
  const timers = usePageTimers()
  let isDone = false
  onBeforeLeave(() => isDone || !hasWords() || confirmLeaving('填写的发票信息'))

  return async (waiting: string, send: () => Promise<void>, done: string) => {
    await unlessLeft(withLoading(waiting, send))
    isDone = true
    toast(done)
    await new Promise<void>(resolve => timers.timeout(resolve, 500))
    appRouter.back()
  }
}
