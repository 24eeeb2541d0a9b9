import { createEventHook } from '@vueuse/core'

/** Triggered after a login and a change of city. Pages that depend on them reload. */
export const refreshData = createEventHook()
