import { ignoreApiError, isRefusal } from '@/core/apiError'
import { get, post } from '@/core/request'
import type { PayOrder } from '../order/creation'
import type { PayType } from '../order/vocabulary'
import { type PayLinkReply, type SignReply, toPayLinkInfo } from './records'

const PAY = '/appointment_platform/order/pay'
const FAMILY_PAY = '/project_family/order/pay'

export const zeroPayApi = (orders: PayOrder[]) => post<void>(`${PAY}/zero_pay`, { orders })
/** Starts a payment. Returns its pay code, which a web cashier needs in place of the orders. */
export const createPayOrderApi = (params: {
  orders: PayOrder[]
  payMoney: number
  payType: PayType
  openId?: string
  sendUrlStaffId?: number
  payUrlCreateTime?: string
}) => post<{ code: string }>(`${PAY}/create_pay_order`, params).then(({ code }) => code)
export const getPaySignApi = (params: {
  code: string
  type: 'single' | 'multi'
  paymentType: PayType
  paymentExtend: string
}) => post<SignReply>(`${PAY}/get_pay_sign`, params)
/** Closes earlier pay codes. A refusal does not stop the payment. */
export const closePayOrdersApi = (orders: PayOrder[]) =>
  post<void>(`${PAY}/close_pay_order`, { orders }).catch(failure => {
    if (!isRefusal(failure)) throw failure
  })

export const familyZeroPayApi = (orderNum: string) => post<void>(`${FAMILY_PAY}/zero`, { orderNo: orderNum })
export const familyCreatePayOrderApi = (params: { orderNo: string; payMoney: number; openId?: string }) =>
  post<{ code: string }>(`${FAMILY_PAY}/create`, params).then(({ code }) => code)
export const familyClosePayOrdersApi = (orderNum: string) =>
  post<void>(`${FAMILY_PAY}/close`, { orderNo: orderNum }).catch(ignoreApiError)

export const payInfoApi = (params: {
  paymentStr: string
  paymentPoint: 'WXminiprogram' | 'Aliminiprogram' | 'WechatOfficial' | 'Douyin' | 'H5'
  paymentMethod: 'Wechat' | 'Alipay' | 'UnionPay' | 'BankCard' | 'Douyin'
  paymentExtend: string
}) => post<SignReply>('/payment_getway/v2/payment/do', params)
/**
 * Each code works once.
 * @unused
 */
export const getOpenidUnionidByCodeApi = (params: { code: string }) =>
  get<{ openid: string; unionid: string }>('/user_auth/code2SessionByCode', params, { once: true })

export const getPaymentInfoApi = (code: string) =>
  get<PayLinkReply>('/payment_getway/paymentLink/info', { code }).then(toPayLinkInfo)
/** Starts a payment, although it is a GET. */
export const payLinkDoApi = (params: { code: string; paymentType: PayType; paymentExtend: string }) =>
  get<SignReply>('/payment_getway/paymentLink/do', params, { once: true })
