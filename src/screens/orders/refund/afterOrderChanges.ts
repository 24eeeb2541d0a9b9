import { unlessLeft } from '@/core/navigation/presence'
import { withLoading } from '@/core/notices'
import { afterChanges } from '@/core/turns'

/**
 * Waits until the earlier changes of the order are made. Rejects silently if the customer leaves the page meanwhile, so
 * that no refund is filed after them.
 */
export const afterOrderChanges = (orderNum: string) =>
  unlessLeft(withLoading('正在确认上一次操作', () => afterChanges(`order-${orderNum}`)))
