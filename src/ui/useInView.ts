import { onScopeDispose, readonly, type Ref, ref, watch } from 'vue'

/** Tells whether the customer can see an element, and runs something each time it comes into view. */
export function useInView(
  element: Readonly<Ref<Element | null>>,
  onEnter?: () => void,
  { margin = 0 }: { margin?: number } = {},
) {
  const inView = ref(false)
  const observer = new IntersectionObserver(
    entries => {
      const now = entries.at(-1)!.isIntersecting
      if (now && !inView.value) onEnter?.()
      inView.value = now
    },
    { rootMargin: `${margin}px` },
  )
  watch(
    element,
    now => {
      observer.disconnect()
      if (now) observer.observe(now)
    },
    { immediate: true, flush: 'post' },
  )
  onScopeDispose(() => observer.disconnect())
  return readonly(inView)
}
