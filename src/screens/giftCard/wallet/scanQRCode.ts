import { createEventHook } from '@vueuse/core'

/** Carries what was read from the scanner's page to the dialog below it. */
export const scanQRCode = createEventHook<string>()
