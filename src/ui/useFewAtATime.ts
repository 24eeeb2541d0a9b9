import { computed, ref, watchEffect } from 'vue'
import { afterDrawing } from '@/core/afterDrawing'

/**
 * Renders a long list in steps, to keep each frame short: `first` rows at once, then `step` more at a time.
 */
export function useFewAtATime<Row>(rows: () => readonly Row[], step: number, first = step) {
  const count = ref(first)

  watchEffect(async onCleanup => {
    const { length } = rows()
    if (count.value >= length) return void (count.value = Math.max(first, length))
    let isOutdated = false
    onCleanup(() => (isOutdated = true))
    // every second frame, so that each step has time to render
    await new Promise(requestAnimationFrame)
    await afterDrawing()
    if (!isOutdated) count.value += step
  })

  return computed(() => rows().slice(0, count.value))
}
