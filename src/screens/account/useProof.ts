import type { PlainRouteName } from '@/core/navigation/table'
import { ref } from 'vue'
import { appRouter } from '@/core/navigation/appRouter'
import { onPageShow } from '@/core/navigation/stack'

/**
 * For a later step of a way. Each time it comes to show without what the steps before had to prove, it gives its
 * place to the first step. The answer tells the page whether to show anything.
 */
export function useProof(isProven: () => boolean, firstStep: PlainRouteName) {
  const proven = ref(false)
  onPageShow(() => {
    proven.value = isProven()
    if (!proven.value) void appRouter.replace(firstStep)
  })
  return proven
}
