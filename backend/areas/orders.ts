import { customerOf, type Replies } from '../reply'

export const orders: Replies = {
  'GET /appointment_platform/order/order/consume_store_ids': call => {
    const { userId } = customerOf(call)
    const shot = call.chain.orders.filter(order => order.userId === userId && order.photos.length > 0)
    return [...new Set(shot.map(({ storeId }) => storeId))]
  },
}
