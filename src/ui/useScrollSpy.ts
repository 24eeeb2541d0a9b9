import { useEventListener, useWindowSize } from '@vueuse/core'
import { computed, type MaybeRefOrGetter, ref, toValue, watch } from 'vue'

/**
 * Which of the sections the customer reads: the one under a line so many pixels below the top of the window.
 * A page that leads to a section assigns its number: it holds until the customer scrolls again, also for a last
 * one that is too short to come up to the line.
 */
export function useScrollSpy(sections: MaybeRefOrGetter<readonly (HTMLElement | null)[] | null>, line = 0) {
  const read = ref(0)
  const { height } = useWindowSize()

  let held = false
  useEventListener(window, ['wheel', 'touchmove'], () => (held = false), { passive: true })

  watch(
    [() => (toValue(sections) ?? []).filter(section => !!section), height],
    ([elements], _, onCleanup) => {
      const observer = new IntersectionObserver(
        entries => {
          const entered = entries.findLast(entry => entry.isIntersecting)
          if (entered && !held) read.value = elements.indexOf(entered.target as HTMLElement)
        },
        { rootMargin: `${-line}px 0px ${line + 1 - height.value}px` },
      )
      elements.forEach(section => observer.observe(section))
      onCleanup(() => observer.disconnect())
    },
    { immediate: true, flush: 'post' },
  )

  return computed({
    get: () => read.value,
    set(index) {
      read.value = index
      held = true
    },
  })
}
