import { appRouter } from '@/core/navigation/appRouter'
import { unlessLeft } from '@/core/navigation/presence'
import { usePageTimers } from '@/core/navigation/usePageTimers'
import { toast, withLoading } from '@/core/notices'

/** Sends a form behind the overlay, says that it worked and goes back. It settles as the page leaves. */
export function useLeaveWhenDone() {
  const timers = usePageTimers()
  return async (waiting: string, send: () => Promise<void>, done: string) => {
    await unlessLeft(withLoading(waiting, send))
    toast(done)
    await new Promise<void>(resolve => timers.timeout(resolve, 500))
    appRouter.back()
  }
}
