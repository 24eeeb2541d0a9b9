import type { HomeOrderReply } from '../../src/studio/order/api'
import type { OrderReply } from '../../src/studio/order/reply'
import type { HomeOrderStage } from '../../src/studio/order/vocabulary'
import type { Chain } from '../data'
import type { Order } from '../data/orders'
import { PICTURES, scene } from '../data/pictures'
import { variantBy } from '../data/products'
import { dateText, MINUTE } from '../data/times'
import { type Call, customerOf, type Replies } from '../reply'

export const orders: Replies = {
  'GET /appointment_platform/order/order/consume_store_ids': call => {
    const shot = ordersOf(call).filter(order => order.photos.length > 0)
    return [...new Set(shot.map(({ storeId }) => storeId))]
  },

  'GET /appointment_platform/order/order/index_order': (call): HomeOrderReply | null => {
    for (const order of ordersOf(call)) {
      const indexStatus = stageOf(order)
      if (indexStatus) return { indexStatus, pendingSort: 0, orderInfo: toOrderReply(call.chain, order) }
    }
    return null
  },
}

const ordersOf = (call: Call) => {
  const { userId } = customerOf(call)
  return call.chain.orders.filter(order => order.userId === userId)
}

/** What the customer has to do next about an order, if anything. */
function stageOf({ status, pendingStatus, createdAt, reserveTime }: Order): HomeOrderStage | undefined {
  if (status === 'submitted' && Date.now() - new Date(createdAt).getTime() < 30 * MINUTE) return 'submitted'
  if (status === 'wait_shooting')
    return reserveTime.startsWith(dateText(Date.now())) ? 'wait_shooting_sign' : 'wait_shooting'
  if (status === 'working' && pendingStatus !== 'finish_look_photo') return pendingStatus
}

/** An order as every order page gets it. */
export function toOrderReply(chain: Chain, order: Order): OrderReply {
  const customer = chain.customers.find(({ userId }) => userId === order.userId)!
  const { name: userName, birth: userBirthday, sex: userSex, phone: contact } = customer.profile
  return {
    orderId: order.orderId,
    orderNo: order.orderNo,
    status: order.status,
    pendingStatus: order.pendingStatus,
    createdAt: order.createdAt,
    reserveTime: order.reserveTime.slice(0, 16),
    userInfo: { userName, userBirthday, userSex, contact },
    paymentInfo: {
      money: order.money,
      realMoney: order.realMoney,
      allowRefundMoney: order.status === 'wait_shooting' ? order.realMoney : 0,
    },
    storeInfo: chain.stores.find(({ storeId }) => storeId === order.storeId)!,
    products: order.lines.map(({ skuId, price, people }) => {
      const { product, fullName } = variantBy(chain.products, skuId)
      return {
        productId: skuId,
        productName: fullName,
        productImage: PICTURES + scene(product.setting, 'square'),
        productTotalMoney: price,
        productTotalRealMoney: price,
        num: 1,
        peopleNum: people,
      }
    }),
  }
}
