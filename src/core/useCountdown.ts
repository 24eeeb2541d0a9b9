import { onScopeDispose, ref } from 'vue'

/** Counts seconds by the clock, so that it stays correct after the phone has slept. */
export function useCountdown(onEnd?: () => void) {
  const seconds = ref(0)
  let end = 0
  let timer: ReturnType<typeof setInterval> | undefined

  const stop = () => clearInterval(timer)

  function tick() {
    seconds.value = Math.max(0, Math.ceil((end - Date.now()) / 1000))
    if (seconds.value) return
    stop()
    onEnd?.()
  }

  function start(from: number) {
    stop()
    end = Date.now() + from * 1000
    seconds.value = Math.ceil(from)
    if (from > 0) timer = setInterval(tick, 1000)
  }

  onScopeDispose(stop)
  return { seconds, start, stop }
}

/** "04:59"; with hours if needed. */
export function clock(seconds: number) {
  const parts = [Math.floor(seconds / 3600), Math.floor(seconds / 60) % 60, Math.floor(seconds) % 60]
  return parts
    .slice(parts[0] ? 0 : 1)
    .map(part => String(part).padStart(2, '0'))
    .join(':')
}
