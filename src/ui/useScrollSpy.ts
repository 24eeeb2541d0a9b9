import { onScopeDispose, type MaybeRefOrGetter, ref, toValue, watch } from 'vue'

/**
 * Which of the sections the customer reads: the one that lies under a line, so many pixels below the top of the
 * window.
 */
export function useScrollSpy(sections: MaybeRefOrGetter<readonly (HTMLElement | null)[] | null>, line = 0) {
  const current = ref(0)
  let observer: IntersectionObserver | undefined

  watch(
    () => (toValue(sections) ?? []).filter(section => !!section),
    elements => {
      observer?.disconnect()
      observer = new IntersectionObserver(
        entries => {
          const entered = entries.findLast(entry => entry.isIntersecting)
          if (entered) current.value = elements.indexOf(entered.target as HTMLElement)
        },
        { rootMargin: `${-line}px 0px ${line + 1 - innerHeight}px 0px` },
      )
      elements.forEach(section => observer!.observe(section))
    },
    { immediate: true, flush: 'post' },
  )
  onScopeDispose(() => observer?.disconnect())
  return current
}
