import { defineStore } from 'pinia'

/**
 * Screen sizes and SMS data, set by the native runtime.
 * @unused
 */
export const useSystem = defineStore('system', {
  state: () => ({
    windowSize: {} as { height?: number },
    navigationBarHeight: {} as { height?: number },
    captchaTicketExpire: {} as Record<string, unknown>,
    lastSendCodeTime: '',
    pixelRatio: undefined as number | undefined,
    platform: '',
  }),
  getters: {
    /** NaN until both heights are set. */
    pageContentHeight: ({ windowSize, navigationBarHeight }) =>
      Number(windowSize.height) - Number(navigationBarHeight.height),
  },
})
