import { settings } from '@/core/settings'
import type { SignReply } from './records'

declare global {
  interface Window {
    WeixinJSBridge?: {
      invoke(name: string, params: object, answer: (result: { err_msg?: string }) => void): void
    }
    AlipayJSBridge?: {
      call(name: string, params: object, answer: (result: { resultCode?: string | number }) => void): void
    }
    ap?: { getAuthCode(params: object, answer: (result: { authCode?: string }) => void): void }
  }
}

/** The payment service has refused, or the customer has cancelled. */
export class PayDeclined extends Error {}

/** The customer has closed WeChat's sheet. */
export class PayCancelled extends PayDeclined {}

/** Pays inside WeChat's own browser. */
export async function weChatPayH5({ payInfo, ext }: SignReply) {
  const sign = payInfo?.paySign ? payInfo : ext
  if (!sign) throw new PayDeclined('微信支付失败')
  if (!window.WeixinJSBridge)
    await new Promise(resolve => document.addEventListener('WeixinJSBridgeReady', resolve, { once: true }))

  const { appId, timeStamp, nonceStr, signType, paySign } = sign
  const request = { appId, timeStamp: String(timeStamp), nonceStr, package: sign.package, signType, paySign }
  const { err_msg } = await new Promise<{ err_msg?: string }>(resolve =>
    window.WeixinJSBridge!.invoke('getBrandWCPayRequest', request, resolve),
  )
  if (err_msg === 'get_brand_wcpay_request:cancel') throw new PayCancelled('微信支付失败')
  if (err_msg !== 'get_brand_wcpay_request:ok') throw new PayDeclined('微信支付失败')
}

/** Identifies the payer inside Alipay's own browser. */
export const getAlipayH5AuthCode = () =>
  new Promise<string | undefined>(resolve =>
    window.ap!.getAuthCode({ appId: settings.alipayWebAppId, scopes: ['auth_base'] }, ({ authCode }) =>
      resolve(authCode),
    ),
  )

/** Pays inside Alipay's own browser. */
export const aliPayH5 = (tradeNO: string) =>
  new Promise<void>((resolve, reject) =>
    window.AlipayJSBridge!.call('tradePay', { tradeNO }, ({ resultCode }) =>
      String(resultCode) === '9000' ? resolve() : reject(new PayDeclined()),
    ),
  )
