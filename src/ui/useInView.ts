import { readonly, type Ref, ref, watch } from 'vue'

/** Whether an element is visible. `onEnter` runs each time it becomes visible. */
export function useInView(
  element: Readonly<Ref<HTMLElement | null>>,
  onEnter?: () => void,
  { margin = 0 }: { margin?: number } = {},
) {
  const inView = ref(false)

  function update(entries: IntersectionObserverEntry[]) {
    const now = entries.at(-1)!.isIntersecting
    if (now && !inView.value) onEnter?.()
    inView.value = now
  }

  watch(
    element,
    (target, _before, onCleanup) => {
      if (!target) return
      const observer = new IntersectionObserver(update, { rootMargin: `${margin}px` })
      observer.observe(target)
      onCleanup(() => observer.disconnect())
    },
    { immediate: true, flush: 'post' },
  )
  return readonly(inView)
}
