import { defineStore } from 'pinia'

/** The completed steps of a cancellation. Not saved. */
export const useCancellation = defineStore('cancellation', {
  state: () => ({ codeIsPassed: false, hasAgreed: false }),
  userFields: ['codeIsPassed', 'hasAgreed'],
})
