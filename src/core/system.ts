import { defineStore } from 'pinia'

/** Measures of the screen and the last SMS code, for the native runtime to assign. The app leaves them empty. */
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
    /** NaN until both heights are known. */
    pageContentHeight: ({ windowSize, navigationBarHeight }) =>
      Number(windowSize.height) - Number(navigationBarHeight.height),
  },
})
