import { appRouter } from '@/core/navigation/appRouter'
import { unlessLeft } from '@/core/navigation/presence'
import { usePageTimers } from '@/core/navigation/usePageTimers'
import { toast, withLoading } from '@/core/notices'

/** Sends a form behind the overlay, shows a success message, and goes back. */
export function useLeaveWhenDone() {
  const timers = usePageTimers()
  return async (waiting: string, send: () => Promise<void>, done: string) => {
    await unlessLeft(withLoading(waiting, send))
    toast(done)
    await new Promise<void>(resolve => timers.timeout(resolve, 500))
    appRouter.back()
  }
}
