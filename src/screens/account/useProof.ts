import type { PlainRouteName } from '@/core/navigation/table'
import { ref } from 'vue'
import { appRouter } from '@/core/navigation/appRouter'
import { onPageShow } from '@/core/navigation/stack'

/**
 * For a later step of a process. Without the proof of the earlier steps, it opens the first step instead; on
 * the way back, it goes back further. Returns whether to show the page.
 */
export function useProof(isProven: () => boolean, firstStep: PlainRouteName) {
  const proven = ref(isProven())
  onPageShow(() => {
    const wasProven = proven.value
    proven.value = isProven()
    if (proven.value) return
    if (wasProven) appRouter.back()
    else void appRouter.replace(firstStep)
  })
  return proven
}
