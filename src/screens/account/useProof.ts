import type { PlainRouteName } from '@/core/navigation/table'
import { ref } from 'vue'
import { appRouter } from '@/core/navigation/appRouter'
import { onPageShow } from '@/core/navigation/stack'

/**
 * For later steps of a process. Opens the first step if the earlier ones are not completed. When the customer
 * comes back after the proof was used, it goes back one more page. Returns whether to show the page.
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
