import { computed, ref, watchEffect } from 'vue'

/** The rows of a long list, `step` more at a time: the first screen does not wait for the last row. */
export function useFewAtATime<Row>(rows: () => Row[], step: number) {
  const count = ref(step)

  watchEffect(onCleanup => {
    if (!rows().length) count.value = step
    if (count.value >= rows().length) return
    // the first frame draws what is there, the second one adds to it
    let frame = requestAnimationFrame(() => (frame = requestAnimationFrame(() => (count.value += step))))
    onCleanup(() => cancelAnimationFrame(frame))
  })

  return computed(() => rows().slice(0, count.value))
}
