import { getCurrentScope, onScopeDispose, watch } from 'vue'
import { usePageVisible } from './stack'

interface Timer {
  resume: () => void
  pause: () => void
}

/** Timers that pause while the page is not visible, and stop when it is closed. */
export function usePageTimers() {
  const visible = usePageVisible()
  const scope = getCurrentScope()
  const timers = new Set<Timer>()

  function start(run: () => void, time: number, repeats: boolean) {
    let remaining = time
    let startedAt = 0
    let handle: ReturnType<typeof setTimeout>

    const timer: Timer = {
      resume() {
        startedAt = Date.now()
        handle = setTimeout(() => {
          if (repeats) timer.resume()
          else timers.delete(timer)
          run()
        }, remaining)
      },
      pause() {
        clearTimeout(handle)
        if (!repeats) remaining -= Date.now() - startedAt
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
    /** Runs `run` after the page was visible for `time` ms. Returns a function to stop. */
    timeout: (run: () => void, time: number) => start(run, time, false),
    /** Runs `run` every `time` ms. After a pause, the interval starts again. */
    interval: (run: () => void, time: number) => start(run, time, true),
  }
}
