import { round2, sumMoney } from '@/core/money'
import { type Amount, toAmount } from '@/core/replies'
import { withServices } from './records'
import type { GroupPayState, PayOrderType } from './vocabulary'

/** A product in a company's order. */
interface GroupProd {
  productId: number
  price: number
  categoryName: string
  productName: string
  productText: string
  img: string
  num: number
  services: { serviceId: number; peopleNum?: number; num?: number }[]
}

interface GroupProdReply {
  productId: number
  productName: string
  productImage: string
  money: Amount
  num: number
  services?: { serviceId: number; name: string; peopleNum?: number; num?: number }[]
  /** The back end's spelling. */
  preferentialnfo?: { codeType?: string; products?: { name: string }[] }
  mainImg?: string
}

/** Orders of vouchers list the products that the vouchers are for. */
const handleGroupProdInfo = (items: GroupProdReply[], isPreferential: boolean): GroupProd[] =>
  items.map(item => {
    const line = { productId: item.productId, num: item.num, price: round2(Number(item.money) * item.num) }
    const voucher = item.preferentialnfo
    // empty for a product without a voucher
    if (isPreferential && voucher && Object.keys(voucher).length) {
      const categoryName = `【团购${voucher.codeType ?? ''}】${voucher.products?.[0]?.name ?? ''}`
      return {
        ...line,
        categoryName,
        img: item.mainImg ?? '',
        services: [],
        productName: '',
        productText: '',
      }
    }
    const services = item.services ?? []
    const categoryName = `【团购拍摄】${item.productName}`
    return {
      ...line,
      categoryName,
      img: item.productImage,
      services: services.map(({ serviceId, peopleNum, num }) => ({ serviceId, peopleNum, num })),
      productName: services.map(({ name }) => name).join('，'),
      productText: withServices(categoryName, services),
    }
  })

export interface GroupOrderReply {
  orderNo: string
  status: string
  payStatus: GroupPayState
  /** "preferential" for an order of vouchers. */
  type?: string
  isInstallment?: boolean | number
  money: Amount
  payMoney: Amount
  downPaymentMoney?: Amount
  balancePaymentMoney?: Amount
  /** The fee for a shoot at the company's premises. */
  outsideShotMoney?: Amount
  storeId: number
  storeName?: string
  businessName?: string
  userName?: string
  userPhone?: string
  email?: string
  items?: GroupProdReply[]
}

export type GroupOrder = ReturnType<typeof toGroupOrder>

const FEE_LINE = {
  productId: 0,
  categoryName: '外拍费',
  productName: '',
  productText: '',
  img: '',
  num: 0,
  services: [],
}

export function toGroupOrder(reply: GroupOrderReply) {
  const outsideShotMoney = toAmount(reply.outsideShotMoney)
  const isPreferential = reply.type === 'preferential'
  const products = handleGroupProdInfo(reply.items ?? [], isPreferential)
  if (outsideShotMoney) products.push({ ...FEE_LINE, price: outsideShotMoney })
  return {
    orderNum: reply.orderNo,
    state: reply.status,
    payStatus: reply.payStatus,
    isPaid: reply.payStatus === 'balance_payment_pass' || reply.payStatus === 'full_payment_pass',
    isInstallment: !!reply.isInstallment,
    isPreferential,
    realPay: toAmount(reply.payMoney),
    originalPay: toAmount(reply.money),
    downMoney: toAmount(reply.downPaymentMoney),
    balanceMoney: toAmount(reply.balancePaymentMoney),
    outsideShotMoney,
    storeId: reply.storeId,
    storeName: reply.storeName ?? '',
    companyName: reply.businessName,
    companyUserName: reply.userName,
    companyPhone: reply.userPhone,
    companyEmail: reply.email,
    products,
  }
}

type GroupPayment =
  | { stage: 'due'; amount: number; buttonText: string; orderType: PayOrderType }
  | { stage: 'inReview' | 'paid' | 'invalid' }

/** The next payment of a group order. The first part includes the fee. */
export function groupPayState(order: GroupOrder): GroupPayment {
  const { state, payStatus, isInstallment, downMoney, balanceMoney, realPay, outsideShotMoney } = order
  const due = (orderType: PayOrderType, buttonText: string, ...amounts: number[]): GroupPayment => ({
    stage: 'due',
    orderType,
    buttonText,
    amount: sumMoney(...amounts),
  })
  if (isInstallment) {
    if (state === 'no_pay') return due('group_order_d', '去支付定金', downMoney, outsideShotMoney)
    if (payStatus === 'down_payment_pass' && balanceMoney)
      return due('group_order_b', '去支付尾款', balanceMoney)
    if (payStatus === 'down_payment_check' || payStatus === 'balance_payment_check')
      return { stage: 'inReview' }
  } else {
    if (payStatus === 'no_pay') return due('group_order_f', '去支付', realPay, outsideShotMoney)
    if (payStatus === 'full_payment_check') return { stage: 'inReview' }
  }
  return { stage: payStatus === 'no_pay' ? 'invalid' : 'paid' }
}
