import { withLoading } from '@/core/notices'
import { useOrders } from './store'

/** Returns the loaded order, or loads it behind the overlay. `fresh` always loads it. */
export async function ensureOrder(orderNum: string, { fresh = false } = {}) {
  const orders = useOrders()
  const loaded = fresh ? null : orders.getOrderByOrderNum(orderNum)
  return loaded ?? withLoading('加载中', () => orders.getOrderDetail({ orderNum }))
}
