import { useIntersectionObserver } from '@vueuse/core'
import { readonly, type Ref, ref } from 'vue'

/** Tells whether the customer can see an element, and runs something each time it comes into view. */
export function useInView(
  element: Readonly<Ref<HTMLElement | null>>,
  onEnter?: () => void,
  { margin = 0 }: { margin?: number } = {},
) {
  const inView = ref(false)
  useIntersectionObserver(
    element,
    entries => {
      const now = entries.at(-1)!.isIntersecting
      if (now && !inView.value) onEnter?.()
      inView.value = now
    },
    { rootMargin: `${margin}px` },
  )
  return readonly(inView)
}
