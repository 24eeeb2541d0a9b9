import { createEventHook } from '@vueuse/core'

/** Passes the scanned text to the dialog. */
export const scanQRCode = createEventHook<string>()
