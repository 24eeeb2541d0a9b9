import { partition } from 'es-toolkit'
import { openAddress } from '@/core/address'
import type { sensors } from '@/core/analytics'
import { inAlipay } from '@/core/host'
import { sumMoney } from '@/core/money'
import { settings } from '@/core/settings'
import type { PayOrder } from '../order/creation'
import { useUser } from '../user/store'
import { alipayRepayAddress, ownCashierAddress, wechatRepayAddress } from './addresses'
import * as api from './api'
import { aliPayH5, getAlipayH5AuthCode, weChatPayH5 } from './bridges'
import { isFree, PAY_TYPES, type PayMethod } from './records'

interface Options {
  payType: PayMethod
  payOrders: (PayOrder & { isPay?: boolean })[]
  isSplitPay?: boolean
  brand?: 'zeva' | 'family' | 'dorvek' | 'zevare' | 'picture_online'
  /** WeChat's openId, or Alipay's authorisation code. */
  authId?: string
  /** Default: the sum of the orders. */
  realPrice?: number
  env?: 'dev' | 'pre' | 'production'
  /** Receives an event for each payment. */
  sensors?: Pick<typeof sensors, 'track'>
}

interface Endpoints {
  zero(orders: PayOrder[]): Promise<unknown>
  create(params: Parameters<typeof api.createPayOrderApi>[0]): Promise<string>
  close(orders: PayOrder[]): Promise<unknown>
}

/** The family line pays one order at a time. Other brands have no endpoints. */
const ENDPOINTS: Partial<Record<string, Endpoints>> = {
  zeva: { zero: api.zeroPayApi, create: api.createPayOrderApi, close: api.closePayOrdersApi },
  family: {
    zero: ([first]) => api.familyZeroPayApi(first.orderNum),
    create: ({ orders: [first], payMoney, openId }) =>
      api.familyCreatePayOrderApi({ orderNo: first.orderNum, payMoney, openId }),
    close: ([first]) => api.familyClosePayOrdersApi(first.orderNum),
  },
}

/** A payment on a page inside WeChat's or Alipay's own browser. Not used by a page yet. */
export class H5Pay {
  readonly realPayOrders: Options['payOrders']
  private zeroPayOrders: PayOrder[]
  private readonly endpoints?: Endpoints
  private settling?: Promise<unknown>

  constructor(private readonly options: Options) {
    ;[this.zeroPayOrders, this.realPayOrders] = partition(options.payOrders, isFree)
    this.endpoints = ENDPOINTS[options.brand ?? 'zeva']
  }

  payDo() {
    return this.reported('pay_do', this.options.payOrders, async () => {
      await this.zeroPay()
      if (this.realPayOrders.length) await this.realPay(this.realPayOrders, this.options.realPrice)
    })
  }

  /** Pays only one of the orders. */
  payOneDo(index: number) {
    const order = this.realPayOrders[index]
    return this.reported('mulito_pay_do', order ? [order] : [], async () => {
      await this.zeroPay()
      if (!order || this.realPayOrders.length < 2) return
      await this.realPay([order])
      order.isPay = true
    })
  }

  /** Opens a payment mini program or Alipay's web cashier. */
  async multiPayDo() {
    await this.zeroPay()
    const { payType, isSplitPay: isSplit = false, env } = this.options
    const handOver = { orders: this.realPayOrders, isSplit }
    if (payType === 'wx') openAddress(wechatRepayAddress(handOver.orders))
    else if (inAlipay)
      openAddress(alipayRepayAddress(handOver, env === 'dev' ? settings.alipayDevAppId : undefined))
    else openAddress(ownCashierAddress(handOver))
  }

  /** Continues an earlier payment of the same orders. */
  rePayDo(aggregateOrderNo: string) {
    const { payOrders, realPrice } = this.options
    const pay = async () => {
      await this.endpoints?.close(payOrders)
      await this.realPay(this.realPayOrders, realPrice)
    }
    return this.reported('re_pay_do', payOrders, pay, { aggregateOrderNo })
  }

  private async zeroPay() {
    if (!this.zeroPayOrders.length) return
    this.settling ??= this.endpoints?.zero(this.zeroPayOrders).finally(() => (this.settling = undefined))
    await this.settling
    this.zeroPayOrders = []
  }

  private async realPay(orders: PayOrder[], price?: number) {
    const { payType, payOrders, authId, isSplitPay: isSplit = false } = this.options
    const openId = authId || (payType === 'alipay' && inAlipay ? await getAlipayH5AuthCode() : '')
    const payMoney = price || sumMoney(...orders.map(({ payAmount }) => Number(payAmount)))
    const code =
      (await this.endpoints?.create({ orders, payMoney, openId, payType: PAY_TYPES[payType] })) ?? ''

    if (payType === 'wx')
      return weChatPayH5(
        await api.payInfoApi({
          paymentStr: code,
          paymentPoint: 'WechatOfficial',
          paymentMethod: 'Wechat',
          paymentExtend: '{}',
        }),
      )
    if (!inAlipay) return openAddress(ownCashierAddress({ orders, isSplit }, code))
    const { prePayId = '' } = await api.getPaySignApi({
      code,
      type: payOrders.length > 1 ? 'multi' : 'single',
      paymentType: PAY_TYPES.alipay,
      paymentExtend: JSON.stringify({ alipay_auth_code: openId }),
    })
    return aliPayH5(prePayId)
  }

  private async reported(trackType: string, orders: PayOrder[], pay: () => Promise<void>, extra = {}) {
    const report = (failure?: { errNo?: string; errMsg?: string }) =>
      this.options.sensors?.track('paySdkResult', {
        track_type: trackType,
        pay_type: this.options.payType === 'wx' ? 'wxH5' : 'alipayH5',
        is_success: !failure,
        order_nos: orders.map(({ orderNum }) => orderNum).join(),
        err_code: failure?.errNo ?? '',
        err_msg: failure?.errMsg ?? '',
        extra_info: JSON.stringify({ errorInfo: failure, ...extra }),
      })
    try {
      await pay()
    } catch (failure) {
      report(failure ?? {})
      throw failure
    }
    report()
  }
}

/** A payment for the logged-in customer. */
export const createPayment = (options: Pick<Options, 'payType' | 'payOrders' | 'isSplitPay'>) =>
  new H5Pay({ ...options, authId: options.payType === 'wx' ? useUser().base.openId : '' })
