import { sumMoney } from '@/core/money'
import { type Amount, toAmount } from '@/core/replies'
import { handleReserveOrderToOrderReq, type PricedReserveOrder } from '../reservation/orderRequest'
import { type OrderPlatform, OrderSource, type PayOrderType } from './vocabulary'

/** The person in the photos. */
export interface ShooterInfo {
  userName: string
  userPhone?: string
  /** The phone of a person who is not the customer. */
  contact: string
  userBirthday: string
  userSex: string
  gestationalWeek?: string | null
  userPlatformOpenId?: string
}

export interface OrderCreation {
  userInfo: ShooterInfo
  orders: (PricedReserveOrder & { localLiveInfo?: { traceId: string } })[]
  platform: OrderPlatform
  channel: OrderSource
  /** Adds the member's birthday gift to the first order. */
  exchangeBirthGift?: boolean
  retailSkuMap?: Parameters<typeof handleReserveOrderToOrderReq>[1]
}

/** `staffId`: the employee whose link the customer has used. */
export function toCreationRequest(creation: OrderCreation, staffId?: unknown) {
  const { userInfo, orders, platform, channel, exchangeBirthGift, retailSkuMap = {} } = creation
  const hasPriceNumbers = channel !== OrderSource.CRM
  return {
    userInfo,
    orders: orders.map((booking, index) => ({
      ...handleReserveOrderToOrderReq(booking, retailSkuMap, hasPriceNumbers),
      ...(exchangeBirthGift && index === 0 && { exchangeBirthGift }),
      localLiveInfo: booking.localLiveInfo,
    })),
    platform,
    v: hasPriceNumbers ? 1 : undefined,
    channel,
    inputStaffId: Number(staffId) || undefined,
  }
}
export type CreationRequest = ReturnType<typeof toCreationRequest>

/** An order to pay. The amount is in yuan, after gift cards. */
export interface PayOrder {
  orderNum: string
  payAmount: number
  orderType: PayOrderType
  storeId?: number
  orderId?: number
  aggregateOrderNo?: string
}

export interface CreationReply {
  isSplitPay?: boolean
  orders: {
    orderId: number
    orderNo: string
    storeId: number
    payMoney: Amount
    aggregateOrderNo?: string
    retailOrders?: { orderId: number; retailOrderNum: string; payMoney: Amount }[]
    douyinSkus?: { price: Amount }[]
  }[]
}

/** Each order is followed by the orders of its goods. */
export function toCreatedOrders({ isSplitPay = false, orders }: CreationReply) {
  const payOrders = orders.flatMap(
    ({ storeId, orderId, orderNo, payMoney, aggregateOrderNo, retailOrders = [] }): PayOrder[] => [
      {
        storeId,
        orderId,
        orderNum: orderNo,
        payAmount: toAmount(payMoney),
        orderType: 'order',
        aggregateOrderNo,
      },
      ...retailOrders.map((retail): PayOrder => ({
        storeId,
        orderId: retail.orderId,
        orderNum: retail.retailOrderNum,
        payAmount: toAmount(retail.payMoney),
        orderType: 'retail_order',
      })),
    ],
  )
  const skuList = orders.flatMap(({ douyinSkus = [] }) => douyinSkus)
  const aggregateOrderNo = orders.flatMap(order => order.aggregateOrderNo || []).at(-1) ?? ''
  return {
    isSplitPay,
    payOrders,
    douYinOrderOptions: {
      skuList,
      payment: { totalAmount: sumMoney(...skuList.map(({ price }) => toAmount(price))) },
      callbackData: { aggregateOrderNo, businessLine: 1 },
    },
  }
}
