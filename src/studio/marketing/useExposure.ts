import { type Ref, watch } from 'vue'
import { usePageVisible } from '@/core/navigation/stack'
import { phoneClock } from '@/core/time'
import { useInView } from '@/ui/useInView'

/** Reports how long an element was visible, each time it disappears, in ms. */
export function useExposure(element: Readonly<Ref<HTMLElement | null>>, report: (duration: number) => void) {
  const inView = useInView(element)
  const pageVisible = usePageVisible()
  let since = 0

  watch(
    () => inView.value && pageVisible.value,
    seen => {
      if (seen) since = phoneClock()
      else report(phoneClock() - since)
    },
    { flush: 'sync' },
  )
}
