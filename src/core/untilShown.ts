import { until } from '@vueuse/core'
import type { Load } from './useLoad'

/**
 * Waits a moment for the first data of a load. For a list below them, which would otherwise move under the customer's
 * finger when they come later.
 */
export const untilShown = (above: Load<unknown>) =>
  until(() => above.data !== undefined || above.status !== 'loading').toBe(true, { timeout: 1000 })
