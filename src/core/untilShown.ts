import { until } from '@vueuse/core'
import type { Load } from './useLoad'

/**
 * Waits a moment for what stands above a list. If it came after the list, the list would move under the customer's
 * finger.
 */
export const untilShown = (above: Load<unknown>) =>
  until(() => above.data !== undefined || above.status !== 'loading').toBe(true, { timeout: 1000 })
