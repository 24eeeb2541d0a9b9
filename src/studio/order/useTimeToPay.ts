import { watch } from 'vue'
import { now } from '@/core/time'
import { useCountdown } from '@/core/useCountdown'
import { secondsToPay } from './rules'

/** The remaining seconds to pay. Stops while `since` returns nothing. */
export function useTimeToPay(since: () => string | undefined, onEnd?: () => void) {
  const { seconds, start } = useCountdown(onEnd)
  watch([since, now], ([time]) => start(time ? secondsToPay(time, now()) : 0), { immediate: true })
  return seconds
}
