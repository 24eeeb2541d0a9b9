import { appRouter } from '@/core/navigation/appRouter'
import { takeTurn } from '@/core/turns'

/** How long the back end can take to hear of a payment, in ms. */
const REPORT_TIME = 10_000

/**
 * Shows the orders when the customer is back from a payment. They load again until the back end has heard of it, since
 * the card would ask to pay again.
 */
export function showPaidOrders() {
  void takeTurn('payment', REPORT_TIME)
  return appRouter.push('orderList')
}
