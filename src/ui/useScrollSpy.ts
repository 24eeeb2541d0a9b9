import { useEventListener, useIntersectionObserver, useWindowSize } from '@vueuse/core'
import { computed, type MaybeRefOrGetter, ref, toValue } from 'vue'

/**
 * The index of the current section: the one at `line` px from the top of the window, or the last one at the
 * end of the scroll. A page that jumps to a section can set the index, which is kept until the customer
 * scrolls.
 */
export function useScrollSpy(sections: MaybeRefOrGetter<readonly (HTMLElement | null)[] | null>, line = 0) {
  const elements = () => (toValue(sections) ?? []).filter(section => !!section)
  const { height } = useWindowSize()

  const underLine = ref(0)
  useIntersectionObserver(
    elements,
    entries => {
      const entered = entries.findLast(entry => entry.isIntersecting)
      if (entered) underLine.value = elements().indexOf(entered.target as HTMLElement)
      // after a jump above all sections, the observer reports none
      else if (elements()[0]?.getBoundingClientRect().top > line) underLine.value = 0
    },
    { rootMargin: () => `${-line}px 0px ${line + 1 - height.value}px` },
  )

  const atEnd = ref(false)
  const assigned = ref<number>()
  /** True while the scroll results from a jump and not from the customer. */
  let isJumping = false

  function onScroll({ target }: Event) {
    if (!(target instanceof Element) || !target.contains(elements()[0] ?? null)) return
    const { scrollTop, scrollHeight, clientHeight } = target
    atEnd.value = scrollTop > 0 && scrollHeight - clientHeight - scrollTop < 2
    if (!isJumping) assigned.value = undefined
  }
  const listening = { capture: true, passive: true }
  useEventListener('scroll', onScroll, listening)
  useEventListener(['wheel', 'touchmove', 'pointerdown', 'keydown'], () => (isJumping = false), listening)

  return computed({
    get: () => assigned.value ?? (atEnd.value ? elements().length - 1 : underLine.value),
    set(index) {
      assigned.value = underLine.value = index
      isJumping = true
    },
  })
}
