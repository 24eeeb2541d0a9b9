import { partition } from 'es-toolkit'
import { openAddress } from '@/core/address'
import type { sensors } from '@/core/analytics'
import { inAlipay } from '@/core/host'
import { sumMoney } from '@/core/money'
import { settings } from '@/core/settings'
import type { PayOrder } from '../order/creation'
import { useUser } from '../user/store'
import { alipayRepayAddress, type HandOver, sameSiteCashierAddress, wechatRepayAddress } from './addresses'
import * as api from './api'
import { aliPayH5, getAlipayH5AuthCode, weChatPayH5 } from './bridges'
import { isFree, PAY_METHODS, type PayMethod } from './records'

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

/** The orders of a pay code, and the payer. */
interface Payment extends HandOver {
  code: string
  isMulti: boolean
  payerId?: string
}

interface Way {
  /** Its name in analytics. */
  reportedAs: string
  /** Asks the browser for the payer, if the page does not know. */
  fetchPayerId(): Promise<string | undefined>
  pay(payment: Payment): Promise<void>
  /** Opens another page that pays all orders. */
  leave(handOver: HandOver, env: Options['env']): void
}

const WAYS: Record<PayMethod, Way> = {
  wx: {
    reportedAs: 'wxH5',
    fetchPayerId: async () => '',
    pay: async ({ code }) =>
      weChatPayH5(
        await api.payInfoApi({
          paymentStr: code,
          paymentPoint: 'WechatOfficial',
          paymentMethod: 'Wechat',
          paymentExtend: '{}',
        }),
      ),
    leave: ({ orders }) => openAddress(wechatRepayAddress(orders)),
  },
  alipay: {
    reportedAs: 'alipayH5',
    fetchPayerId: async () => (inAlipay ? getAlipayH5AuthCode() : ''),
    async pay({ code, isMulti, payerId, ...handOver }) {
      if (!inAlipay) return openAddress(sameSiteCashierAddress(handOver, code))
      const { prePayId = '' } = await api.getPaySignApi({
        code,
        type: isMulti ? 'multi' : 'single',
        paymentType: PAY_METHODS.alipay.payType,
        paymentExtend: JSON.stringify({ alipay_auth_code: payerId }),
      })
      return aliPayH5(prePayId)
    },
    leave(handOver, env) {
      const appId = env === 'dev' ? settings.alipayDevAppId : undefined
      openAddress(inAlipay ? alipayRepayAddress(handOver, appId) : sameSiteCashierAddress(handOver))
    },
  },
}

/**
 * A payment on a page inside WeChat's or Alipay's own browser.
 * @unused
 */
export class H5Pay {
  readonly realPayOrders: Options['payOrders']
  private zeroPayOrders: PayOrder[]
  private readonly endpoints?: Endpoints
  private settling?: Promise<unknown>
  private readonly way: Way

  constructor(private readonly options: Options) {
    ;[this.zeroPayOrders, this.realPayOrders] = partition(options.payOrders, isFree)
    this.endpoints = ENDPOINTS[options.brand ?? 'zeva']
    this.way = WAYS[options.payType]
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
    const { isSplitPay: isSplit = false, env } = this.options
    this.way.leave({ orders: this.realPayOrders, isSplit }, env)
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
    const payerId = authId || (await this.way.fetchPayerId())
    const payMoney = price || sumMoney(...orders.map(({ payAmount }) => Number(payAmount)))
    const creation = { orders, payMoney, openId: payerId, payType: PAY_METHODS[payType].payType }
    const code = (await this.endpoints?.create(creation)) ?? ''
    await this.way.pay({ orders, isSplit, code, isMulti: payOrders.length > 1, payerId })
  }

  private async reported(trackType: string, orders: PayOrder[], pay: () => Promise<void>, extra = {}) {
    const report = (failure?: { errNo?: string; errMsg?: string }) =>
      this.options.sensors?.track('paySdkResult', {
        track_type: trackType,
        pay_type: this.way.reportedAs,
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

/**
 * A payment for the logged-in customer.
 * @unused
 */
export const createPayment = (options: Pick<Options, 'payType' | 'payOrders' | 'isSplitPay'>) =>
  new H5Pay({ ...options, authId: options.payType === 'wx' ? useUser().base.openId : '' })
