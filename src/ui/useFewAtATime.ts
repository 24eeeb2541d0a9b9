import { computed, ref, watchEffect } from 'vue'
import { afterDrawing } from '@/core/afterDrawing'

/** The rows of a long list: the `first` ones at once, then `step` more at a time, so that no frame takes long. */
export function useFewAtATime<Row>(rows: () => readonly Row[], step: number, first = step) {
  const count = ref(first)

  watchEffect(async onCleanup => {
    const { length } = rows()
    if (count.value >= length) return void (count.value = Math.max(first, length))
    let isOutdated = false
    onCleanup(() => (isOutdated = true))
    // one frame draws the last rows; the next one has little to do, and leaves time to mount more
    await new Promise(requestAnimationFrame)
    await afterDrawing()
    if (!isOutdated) count.value += step
  })

  return computed(() => rows().slice(0, count.value))
}
