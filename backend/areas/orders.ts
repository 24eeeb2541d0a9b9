import type { HomeOrderReply, RefundInfoReply } from '../../src/studio/order/api'
import type { ShootReminder } from '../../src/studio/order/reminder'
import type { OrderReply } from '../../src/studio/order/reply'
import type { HomeOrderStage } from '../../src/studio/order/vocabulary'
import { round2 } from '../../src/core/money'
import type { Chain } from '../data'
import { MOST_MOVES, toViewingReply } from '../data/appointments'
import type { Order } from '../data/orders'
import { PICTURES, scene } from '../data/pictures'
import { variantBy } from '../data/products'
import { dateText, DAY, MINUTE } from '../data/times'
import type { Replies } from '../reply'
import { purchaseOf } from './orderReply'
import { orderOf, ordersOf } from './ownOrders'

export const orders: Replies = {
  'GET /appointment_platform/order/order/consume_store_ids': call => {
    const shot = ordersOf(call).filter(order => order.photos.length > 0)
    return [...new Set(shot.map(({ storeId }) => storeId))]
  },

  'GET /appointment_platform/order/order/index_order': (call): HomeOrderReply | undefined => {
    for (const order of ordersOf(call)) {
      const indexStatus = stageOf(order)
      if (indexStatus) return { indexStatus, pendingSort: 0, orderInfo: toOrderReply(call.chain, order) }
    }
    return undefined
  },

  'GET /appointment_platform/order/order/order_detail': (call): OrderReply =>
    toOrderReply(call.chain, orderOf(call)),
  // no store of this chain is ever full
  'POST /appointment_platform/product/product/check_product_could_occupy': () => true,

  'GET /appointment_platform/order/refund/info': (call): RefundInfoReply => {
    const { reserveTime, realMoney } = orderOf(call)
    const isLate = new Date(reserveTime).getTime() - Date.now() < DAY
    return {
      refundChangeTime: 24,
      refundRate: LATE_FEE,
      serviceCommissionMoney: isLate ? round2((realMoney * LATE_FEE) / 100) : 0,
      orderInfo: { reserveTime },
    }
  },

  'POST /bsc-support/resource/getShootReminderInfo': call =>
    reminderFor(
      call.chain,
      orderOf(call).lines.map(({ skuId }) => skuId),
    ),
  'POST /bsc-support/resource/previewShootReminderInfo': ({ chain, data }) =>
    reminderFor(chain, data.productIds),
}

/** The percentage of the price that a refund on the last day costs. */
const LATE_FEE = 20

const reminderFor = (chain: Chain, skuIds: number[]): ShootReminder => ({
  shootReminderTemplates: skuIds.map(skuId => ({
    templateId: skuId,
    templateName: variantBy(chain.products, skuId).fullName,
    templateMaterials: [
      {
        tagId: 1,
        tagName: '拍摄准备',
        materialName: '穿什么',
        templateContents: [
          { value: PICTURES + scene(variantBy(chain.products, skuId).product.setting, 'portrait') },
        ],
      },
    ],
  })),
})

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
    modifyCount: order.moves ?? 0,
    canContinueModify: (order.moves ?? 0) < MOST_MOVES,
    isAllowedChangeStore: !order.keepsStore,
    changeStoreNotice: order.keepsStore ? '这个订单只能在本店拍摄' : undefined,
    lookPhotoInfo: toViewingReply(chain, order),
    userInfo: order.shooter ?? { userName, userBirthday, userSex, contact },
    storeInfo: chain.stores.find(({ storeId }) => storeId === order.storeId)!,
    platform: order.platform,
    ...purchaseOf(chain, order),
  }
}
