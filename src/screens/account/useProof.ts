import type { PlainRouteName } from '@/core/navigation/table'
import { ref } from 'vue'
import { appRouter } from '@/core/navigation/appRouter'
import { onPageShow } from '@/core/navigation/stack'

/**
 * For a later step of a way. Opened without what the steps before had to prove, it gives its place to the first
 * step. Whoever comes back to it when the proof has been used goes on back. The answer tells the page whether to
 * show anything.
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
