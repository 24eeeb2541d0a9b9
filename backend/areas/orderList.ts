import { partition } from 'es-toolkit'
import { ORDER_IS_BOUND } from '../../src/core/failureCodes'
import type { ActivityReply } from '../../src/studio/order/activities'
import type { OrderReply } from '../../src/studio/order/reply'
import type { TabStatus } from '../../src/studio/order/vocabulary'
import { ORDER_BUTTONS } from '../data/marketing'
import { closeOrder, isClosed } from '../data/orderLife'
import type { Order } from '../data/orders'
import { PICTURES, scene } from '../data/pictures'
import { variantOfSku } from '../data/products'
import { waitingGoods } from '../data/studioWork'
import { type Call, customerOf, Refusal, type Replies } from '../reply'
import { toOrderReply } from './orders'
import { floatsOf } from './photos'
import { orderOf, ordersOf } from './ownOrders'
import { pageOf } from './page'

const ORDER = '/appointment_platform/order/order'

const TABS: Record<TabStatus, (order: Order) => boolean> = {
  total: () => true,
  wait: ({ status }) => status === 'wait_shooting',
  process: ({ status }) => status === 'working',
  complete: ({ status }) => status === 'finished',
  close: order => isClosed(order) || order.status === 'refunding',
}

/**
 * The orders that customer service asks for: not the family line, but also unpaid shoots and refunded orders
 * whose goods must come back.
 */
const isForCustomerService =
  ({ chain }: Call) =>
  (order: Order) =>
    chain.stores.find(({ storeId }) => storeId === order.storeId)?.storeType !== 'family' &&
    (TABS.wait(order) ||
      order.status === 'submitted' ||
      (order.status === 'closed_by_refund' && waitingGoods(order).length > 0))

/** Only the reply for a single order names the products with poses. Marketing buttons must be asked for. */
function toListed({ chain, data }: Call, order: Order): OrderReply {
  const { shootingBeforeChoose, marketingActivityList = [], ...reply } = toOrderReply(chain, order)
  const buttons = Number(data.resourceIds) === ORDER_BUTTONS ? order.activities : undefined
  return {
    ...reply,
    shootingBeforeChoose: { needChoosePoses: shootingBeforeChoose?.needChoosePoses },
    marketingActivityList: [...(buttons ?? []), ...marketingActivityList],
  }
}

export const orderList: Replies = {
  [`GET ${ORDER}/order_list`]: call => {
    const { status, module } = call.data
    const isListed =
      status === 'wait' && module === 'zeva' ? isForCustomerService(call) : TABS[status as TabStatus]
    const listed = ordersOf(call).filter(isListed)
    const { data, total } = pageOf(
      partition(listed, ({ status }) => status === 'submitted').flat(),
      call.data,
    )
    return { data: data.map(order => toListed(call, order)), total }
  },
  [`GET ${ORDER}/order_list_jump`]: call => ({
    showJump: ordersOf(call).some(order =>
      call.chain.stores.some(({ storeId, storeType }) => storeId === order.storeId && storeType === 'family'),
    ),
  }),
  [`GET ${ORDER}/aggregate_order_detail`]: call => ({
    aggregateOrderNo: orderOf(call).aggregateOrderNo ?? '',
  }),

  [`POST ${ORDER}/cancel`]: call => {
    const order = orderOf(call)
    if (order.status !== 'submitted') throw new Refusal('只有未付款的订单可以取消')
    closeOrder(call.chain, order, 'canceled')
    return true
  },
  [`POST ${ORDER}/delete`]: call => {
    const order = orderOf(call)
    if (!isClosed(order) && order.status !== 'finished') throw new Refusal('只有已完成或已关闭的订单可以删除')
    if (waitingGoods(order).length) throw new Refusal('订单里还有没提货的商品，暂时不能删除')
    call.chain.posts = call.chain.posts.filter(({ orderNo }) => orderNo !== order.orderNo)
    call.chain.shares = call.chain.shares.filter(({ orderNo }) => orderNo !== order.orderNo)
    call.chain.orders = call.chain.orders.filter(other => other !== order)
    return true
  },
  [`POST ${ORDER}/bind_user`]: call => {
    const { userId } = customerOf(call)
    const order = call.chain.orders.find(({ orderNo }) => orderNo === call.data.orderNo)
    if (!order) throw new Refusal('没有找到这个订单')
    if (order.userId) throw new Refusal('订单已被绑定', ORDER_IS_BOUND)
    order.userId = userId
    return true
  },

  [`POST ${ORDER}/activity_list`]: call => {
    const { orderNums = [], orderIds = [] } = call.data
    const named = ordersOf(call).filter(
      ({ orderNo, orderId }) => orderNums.includes(orderNo) || orderIds.includes(orderId),
    )
    return {
      data: named.map(order => ({
        orderId: order.orderId,
        orderNum: order.orderNo,
        marketingActivityList:
          call.data.position === 'photo_for_download' ? floatsOf(order) : activitiesOf(call, order),
      })),
    }
  },
}

/** The product 毕业照. */
const GRADUATION = 1005

/** Paid graduation photos carry an invitation for the whole class. */
function activitiesOf({ chain, data }: Call, { lines }: Order): ActivityReply[] {
  const graduates = lines.some(
    ({ skuId }) => variantOfSku(chain.products, skuId)?.product.spuId === GRADUATION,
  )
  if (data.position !== 'payment_success' || !graduates) return []
  const img = PICTURES + scene('film/fei+hua+qing', 'story', '叫上同学一起拍~三人同行，合影免费')
  return [
    {
      activityType: 'invite',
      activityName: '叫上同学一起拍',
      element: { jumpType: 'redirect', img, jumpUrl: '/crm-v2/' },
    },
  ]
}
