// Which app shows this one, such as WeChat's browser. Detected by the user agent.
const agent = navigator.userAgent
const says = (word: string) => agent.toLowerCase().includes(word)

export const inWechat = says('micromessenger')
export const inAlipay = says('alipayclient')
export const inDouyin = says('toutiaomicroapp')
export const inXiaohongshu = agent.includes('xhsminiapp')
export const inWechatMiniProgram =
  (inWechat && says('miniprogram')) ||
  (window as { __wxjs_environment?: string }).__wxjs_environment === 'miniprogram'
export const onAndroid = says('android')

/** This app's names in the back end's services. */
export const CHANNEL = 'zeva_h5'
export const CLIENT_PLATFORM = 'zeva-h5'
export const ORDER_PLATFORM = 'wechat'
/** The app's name in the account service. */
export const ACCOUNT_BRAND = 'zeva'
