import { defineStore } from 'pinia'

/** What the customer has done on the way to cancelling their account. It is never saved. */
export const useCancellation = defineStore('cancellation', {
  state: () => ({ codeIsPassed: false, hasAgreed: false }),
  userFields: ['codeIsPassed', 'hasAgreed'],
})
