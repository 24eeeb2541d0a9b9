import { withLoading } from '@/core/notices'
import { useOrders } from './store'

/** The order that is held, else the one loaded behind the overlay. `fresh` loads it in any case. */
export async function ensureOrder(orderNum: string, { fresh = false } = {}) {
  const orders = useOrders()
  const held = fresh ? null : orders.getOrderByOrderNum(orderNum)
  return held ?? withLoading('加载中', () => orders.getOrderDetail({ orderNum }))
}
