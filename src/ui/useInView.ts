import { readonly, type Ref, ref, watchPostEffect } from 'vue'

/** Tells whether the customer can see an element, and runs something each time it comes into view. */
export function useInView(
  element: Readonly<Ref<HTMLElement | null>>,
  onEnter?: () => void,
  { margin = 0 }: { margin?: number } = {},
) {
  const inView = ref(false)

  function hear(entries: IntersectionObserverEntry[]) {
    const now = entries.at(-1)!.isIntersecting
    if (now && !inView.value) onEnter?.()
    inView.value = now
  }

  watchPostEffect(onCleanup => {
    if (!element.value) return
    const observer = new IntersectionObserver(hear, { rootMargin: `${margin}px` })
    observer.observe(element.value)
    onCleanup(() => observer.disconnect())
  })
  return readonly(inView)
}
