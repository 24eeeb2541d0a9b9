import { round2, sumMoney } from '@/core/money'
import { type Amount, toAmount } from '@/core/replies'
import { settings } from '@/core/settings'
import type { OrderState, RetailSkuType, RetailState } from './vocabulary'

/** Goods that were bought with a shoot. The back end keeps them as a separate order. */
export interface RetailOrder {
  num: string
  state: RetailState
  refundState?: string
  isRetailOrder: true
  realPay: number
  realPayText: string
  originalPay: number
  giftCardPayMoney: number
  /** The amount due. */
  needPayMoney: number
  productInfo: RetailProd[]
}

export interface RetailProd {
  id: number
  name: string
  img: string
  num: number
  originalPrice: number
  productNote: string
  productSkuType?: RetailSkuType
  isRetail: true
  sku: RetailSku[]
}

interface RetailSku {
  name: string
  image: string
  element?: { content?: string; jumpUrl?: string; jumpAppid?: string }
}

export interface RetailOrderReply {
  retailOrderNo: string
  status: RetailState
  refundStatus?: string
  realMoney?: Amount
  originalMoney?: Amount
  giftCardMoney?: Amount
  retailProducts?: RetailProductReply[]
  /** Can be refunded in the app. */
  showRefund?: boolean
  isRefund?: boolean
  /** The names of goods that were collected. */
  alreadyPickUpGoods?: string[]
}

interface RetailProductReply {
  retailProductSkuId: number
  retailProductName: string
  productImage?: string
  productSkuType?: RetailSkuType
  money?: Amount
  num: number
  retailProductSku?: {
    retailProductSkuName: string
    retailProductSkuImage: string
    element?: RetailSku['element']
  }[]
}

const resetRetailProdInfo = (products: RetailProductReply[]): RetailProd[] =>
  products.map(({ retailProductSku = [], ...product }) => {
    const sku = retailProductSku.map(({ retailProductSkuName, retailProductSkuImage, element }) => ({
      name: retailProductSkuName,
      image: retailProductSkuImage,
      element,
    }))
    return {
      id: product.retailProductSkuId,
      name: product.retailProductName,
      img: completeImgUrl(sku[0]?.image),
      num: product.num,
      originalPrice: toAmount(product.money),
      productNote: sku.map(({ name }) => name).join('，'),
      productSkuType: product.productSkuType,
      isRetail: true,
      sku,
    }
  })

/** Completes an address that is relative to the CDN. */
function completeImgUrl(path = '') {
  if (!path || path.startsWith('http')) return path
  return new URL(settings.imageHost, location.href).origin + path
}

const UNPAID: RetailState[] = ['no_submit', 'submitted']
const PAID: RetailState[] = ['paid', 'transporting', 'finished']

/**
 * The goods of a shoot and what they add to its amounts. Unpaid goods only count if the shoot itself is
 * unpaid or cancelled.
 */
export function handleOrderRetailOrder(status: OrderState, replies: RetailOrderReply[] = []) {
  const retailOrder = replies.map(toRetailOrder)
  const unpaid = retailOrder.filter(({ state }) => UNPAID.includes(state))
  const isShootUnpaid = status === 'submitted' || status === 'canceled'
  const counted = [
    ...retailOrder.filter(({ state }) => PAID.includes(state)),
    ...(isShootUnpaid ? unpaid : []),
  ]
  return {
    retailOrder,
    retailRealPay: sumMoney(...counted.map(({ realPay }) => realPay)),
    retailOriginalPay: sumMoney(...counted.map(({ originalPay }) => originalPay)),
    retailNeedPayMoney: sumMoney(...unpaid.map(({ needPayMoney }) => needPayMoney)),
    unPayRetailProdArr: unpaid.flatMap(({ productInfo }) => productInfo),
    retailProdInfo: counted.flatMap(({ productInfo }) => productInfo),
  }
}

function toRetailOrder(reply: RetailOrderReply): RetailOrder {
  const realPay = toAmount(reply.realMoney)
  const giftCardPayMoney = toAmount(reply.giftCardMoney)
  return {
    num: reply.retailOrderNo,
    state: reply.status,
    refundState: reply.refundStatus,
    isRetailOrder: true,
    realPay,
    realPayText: realPay.toFixed(2),
    originalPay: toAmount(reply.originalMoney),
    giftCardPayMoney,
    needPayMoney: UNPAID.includes(reply.status) ? round2(realPay - giftCardPayMoney) : 0,
    productInfo: resetRetailProdInfo(reply.retailProducts ?? []),
  }
}
