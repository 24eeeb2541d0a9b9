import { orderBy, partition } from 'es-toolkit'
import { sensors } from '@/core/analytics'
import { storage } from '@/core/storage'
import type { Order } from './records'

/** Unpaid orders first, then by age, newest first. */
export const arrangeOrders = <Row extends Pick<Order, 'createdAt' | 'state'>>(orders: readonly Row[]) =>
  partition(orderBy(orders, ['createdAt'], ['desc']), ({ state }) => state === 'submitted').flat()

interface StoredTouchConfig {
  resourceSupports: { position?: string; pageResources: { resourceType: string; resourceId: number }[] }[]
}

/** Ids of the marketing buttons for order cards. Empty while the configuration is not loaded. */
export function orderButtonIds() {
  try {
    const { resourceSupports } = storage.get<StoredTouchConfig>('touchConfig')!
    const resources =
      resourceSupports.find(({ position }) => position === 'pagesorderindex')?.pageResources ?? []
    return resources
      .filter(({ resourceType }) => resourceType === 'order_button')
      .map(({ resourceId }) => resourceId)
  } catch (failure) {
    sensors.track('order_list_api_error', { type: 'api_function', error: JSON.stringify(String(failure)) })
    return []
  }
}
