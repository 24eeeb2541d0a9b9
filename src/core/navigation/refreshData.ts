import { createEventHook } from '@vueuse/core'

/** Goes out after a login and after another city was chosen: pages that show what depends on it load anew. */
export const refreshData = createEventHook()
