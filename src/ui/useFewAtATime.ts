import { computed, ref, watchEffect } from 'vue'

/** The rows of a long list: the `first` ones at once, then `step` more at a time, so that no frame takes long. */
export function useFewAtATime<Row>(rows: () => readonly Row[], step: number, first = step) {
  const count = ref(first)

  watchEffect(onCleanup => {
    const { length } = rows()
    if (count.value >= length) return void (count.value = Math.max(first, length))
    // the first frame draws what is there, the second one adds to it
    let frame = requestAnimationFrame(() => (frame = requestAnimationFrame(() => (count.value += step))))
    onCleanup(() => cancelAnimationFrame(frame))
  })

  return computed(() => rows().slice(0, count.value))
}
