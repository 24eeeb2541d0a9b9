import { useEventListener, useIntersectionObserver, useWindowSize } from '@vueuse/core'
import { computed, type MaybeRefOrGetter, ref, toValue } from 'vue'

/**
 * Which of the sections the customer reads: the one under a line so many pixels below the top of the window, or,
 * at the end of the scrolling, the last one, which may be too short to come up to the line.
 * A page that leads to a section assigns its number: it holds until the customer scrolls again.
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
      // a leap to what lies above all sections passes through none of them
      else if (elements()[0]?.getBoundingClientRect().top > line) underLine.value = 0
    },
    { rootMargin: () => `${-line}px 0px ${line + 1 - height.value}px` },
  )

  const atEnd = ref(false)
  const assigned = ref<number>()
  /** The scrolling that follows an assignment is the page's own, until the customer does something. */
  let pageLeads = false

  function onScroll({ target }: Event) {
    if (!(target instanceof Element) || !target.contains(elements()[0] ?? null)) return
    const { scrollTop, scrollHeight, clientHeight } = target
    atEnd.value = scrollTop > 0 && scrollHeight - clientHeight - scrollTop < 2
    if (!pageLeads) assigned.value = undefined
  }
  const listening = { capture: true, passive: true }
  useEventListener('scroll', onScroll, listening)
  useEventListener(['wheel', 'touchmove', 'pointerdown', 'keydown'], () => (pageLeads = false), listening)

  return computed({
    get: () => assigned.value ?? (atEnd.value ? elements().length - 1 : underLine.value),
    set(index) {
      assigned.value = underLine.value = index
      pageLeads = true
    },
  })
}
