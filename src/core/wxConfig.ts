import { defineStore } from 'pinia'
import { ignoreApiError } from './apiError'
import { ACCOUNT_BRAND, inWechat } from './host'
import { whenHostIsReady } from './miniProgramHost'
import { read } from './request'

export interface WechatSignature {
  debug: boolean
  appId: string
  timestamp: number
  nonceStr: string
  signature: string
}

const getJssdkApi = (url: string) =>
  read<WechatSignature>('/user_auth/getJssdk', { scene: ACCOUNT_BRAND, url, debug: false })

const JS_API_LIST = [
  'onMenuShareAppMessage',
  'onMenuShareTimeline',
  'previewImage',
  'getLocation',
  'openLocation',
  'scanQRCode',
  'addCard',
  'openCard',
  'miniProgram',
]

/** @unused */
export const useWxConfig = defineStore('wxConfig', {
  state: () => ({ wechatConfiged: false }),

  actions: {
    /** Enables sharing, scanning and others in WeChat's browser. True on success. */
    async configWx(): Promise<boolean> {
      if (!inWechat) return false
      const [signed] = await Promise.all([
        getJssdkApi(location.href.split('#')[0]).catch(ignoreApiError),
        whenHostIsReady(),
      ])
      const { wx } = window
      if (!signed || !wx?.config) return false

      const { debug, appId, timestamp, nonceStr, signature } = signed
      const lists = { jsApiList: JS_API_LIST, openTagList: ['wx-open-launch-weapp'] }
      wx.config({ debug, appId, timestamp, nonceStr, signature, ...lists })
      const isReady = await new Promise<boolean>(resolve => {
        wx.error?.(() => resolve(false))
        wx.ready?.(() => resolve(true))
      })
      if (isReady) this.wechatConfiged = true
      return isReady
    },
  },
})
