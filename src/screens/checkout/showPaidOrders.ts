import { appRouter } from '@/core/navigation/appRouter'
import { refresh } from '@/core/navigation/refresh'
import { isOnScreen, topPage } from '@/core/navigation/stack'
import { silently } from '@/core/request'

/** When to load the orders again, in ms after the customer's return. */
const CHECKS = [3000, 10_000]

/**
 * Shows the orders when the customer is back from a payment. The back end can hear of it a little later, and until
 * then the card would ask to pay again.
 */
export async function showPaidOrders() {
  await appRouter.push('orderList')
  const page = topPage()!
  for (const time of CHECKS) setTimeout(() => isOnScreen(page) && silently(() => refresh(page)), time)
}
