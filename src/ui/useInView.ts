import { computed, inject, type Ref, ref, watch } from 'vue'
import { isOnScreen, pageKey } from '@/core/navigation/stack'

/** Whether an element is visible, which it is not on a covered page. `onEnter` runs each time it becomes visible. */
export function useInView(
  element: Readonly<Ref<HTMLElement | null>>,
  onEnter?: () => void,
  { margin = 0 }: { margin?: number } = {},
) {
  const page = inject(pageKey, undefined)
  const isInWindow = ref(false)
  const inView = computed(() => isInWindow.value && (!page || isOnScreen(page)))
  if (onEnter) watch(inView, now => now && onEnter())

  // not by VueUse, which the first screen must not load
  watch(
    element,
    (target, _before, onCleanup) => {
      if (!target) return
      const observer = new IntersectionObserver(
        entries => (isInWindow.value = entries.at(-1)!.isIntersecting),
        { rootMargin: `${margin}px` },
      )
      observer.observe(target)
      onCleanup(() => observer.disconnect())
    },
    { immediate: true, flush: 'post' },
  )
  return inView
}
