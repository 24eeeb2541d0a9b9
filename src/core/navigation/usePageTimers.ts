import { getCurrentScope, onScopeDispose, watch } from 'vue'
import { usePageVisible } from './stack'

interface Timer {
  resume: () => void
  pause: () => void
}

/** Timers that run while the customer sees the page: they pause with it, and stop when it is left. */
export function usePageTimers() {
  const visible = usePageVisible()
  const scope = getCurrentScope()
  const timers = new Set<Timer>()

  function start(run: () => void, time: number, repeats: boolean) {
    let rest = time
    let since = 0
    let handle: ReturnType<typeof setTimeout>

    const timer: Timer = {
      resume() {
        since = Date.now()
        handle = setTimeout(() => {
          if (repeats) timer.resume()
          else timers.delete(timer)
          run()
        }, rest)
      },
      pause() {
        clearTimeout(handle)
        if (!repeats) rest -= Date.now() - since
      },
    }
    const stop = () => {
      timer.pause()
      timers.delete(timer)
    }
    if (scope?.active) {
      timers.add(timer)
      if (visible.value) timer.resume()
    }
    return stop
  }

  watch(visible, now => timers.forEach(timer => (now ? timer.resume() : timer.pause())), { flush: 'sync' })
  onScopeDispose(() => timers.forEach(timer => timer.pause()))

  return {
    /** Runs something once after so many milliseconds in view; the answer stops it. */
    timeout: (run: () => void, time: number) => start(run, time, false),
    /** Runs something again and again; after a pause the whole time passes first. */
    interval: (run: () => void, time: number) => start(run, time, true),
  }
}
