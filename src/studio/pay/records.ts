import { decode } from '@/core/decode'
import { inWechat } from '@/core/host'
import { type Amount, listOf, toAmount } from '@/core/replies'
import type { StoreType } from '../brands/records'
import type { PayOrder } from '../order/creation'
import type { PayOrderType, PayType } from '../order/vocabulary'

/** The ways to pay. After adding one, the compiler reports each place that needs to support it. */
export const PAY_METHODS = {
  wx: { name: '微信', icon: 'weixin', color: '#09b83e', payType: 'PaymaxWechat' },
  alipay: { name: '支付宝', icon: 'alipay', color: '#1677ff', payType: 'PaymaxAlipay' },
} as const satisfies Record<string, { name: string; icon: string; color: string; payType: PayType }>

export type PayMethod = keyof typeof PAY_METHODS

/** WeChat opens no other app for paying. */
export const BLOCKED_METHOD: PayMethod | undefined = inWechat ? 'alipay' : undefined

export const isFree = ({ payAmount }: PayOrder) => Number(payAmount) === 0

/** Undefined when the text is invalid. Some links encode it twice. */
export function parsePayOrders(text: string): PayOrder[] | undefined {
  try {
    const orders: PayOrder[] = JSON.parse(decode(text))
    return orders.length && orders.every(({ orderNum }) => orderNum) ? orders : undefined
  } catch {
    return undefined
  }
}

interface WechatSign {
  appId: string
  timeStamp: number | string
  nonceStr: string
  package: string
  signType: string
  paySign: string
}

export interface SignReply {
  payInfo?: WechatSign
  ext?: WechatSign
  /** Alipay's trade number. */
  prePayId?: string
}

export interface PayLinkReply {
  payment_link_status?: string
  enterprise_name?: string
  account_name?: string
  pay_money?: Amount
  user_name?: string
  user_birthday?: string
  user_sex?: string
  reserve_time?: string
  store_name?: string
  store_type?: StoreType
  type?: PayOrderType
  need_paid_money?: Amount
  order_products?: (LinkProductReply & { jxjy_service?: { jxjy_name?: string }[] })[]
  retail_products?: LinkProductReply[]
}

interface LinkProductReply {
  product_image?: string
  product_name: string
  product_money?: Amount
}

/** By the back end's state. All other links are due. */
const LINK_STAGES: Partial<Record<string, 'alreadyPaid' | 'closed'>> = {
  gateway_checked: 'alreadyPaid',
  success_callback_fail: 'alreadyPaid',
  closed: 'closed',
}

/** A payment link, for a company's bill or an order. */
export const toPayLinkInfo = (reply: PayLinkReply) => ({
  stage: LINK_STAGES[reply.payment_link_status ?? ''] ?? ('due' as const),
  enterpriseName: reply.enterprise_name ?? '',
  accountName: reply.account_name ?? '',
  businessPayMoney: toAmount(reply.pay_money),
  userName: reply.user_name ?? '',
  birth: reply.user_birthday?.split(' ')[0] ?? '',
  sex: reply.user_sex,
  reserveTime: reply.reserve_time,
  storeName: reply.store_name,
  storeType: reply.store_type ?? 'blue',
  orderType: reply.type,
  needPayMoney: toAmount(reply.need_paid_money),
  products: [
    ...listOf(reply.order_products, product => ({
      ...toLine(product),
      note: product.jxjy_service?.map(({ jxjy_name = '' }) => jxjy_name).join('，'),
    })),
    ...listOf(reply.retail_products, toLine),
  ],
})

const toLine = ({ product_image, product_name, product_money }: LinkProductReply) => ({
  img: product_image,
  title: product_name,
  price: toAmount(product_money),
})
