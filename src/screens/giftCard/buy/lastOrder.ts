import { sensors } from '@/core/analytics'
import { isRefusal } from '@/core/apiError'
import { appRouter } from '@/core/navigation/appRouter'
import { unlessLeft } from '@/core/navigation/presence'
import { notices, toast } from '@/core/notices'
import { MINUTE, storage } from '@/core/storage'
import { fetchGiftCardOrder } from '@/studio/giftCard/api'
import { LAST_ORDER, useGiftCards } from '@/studio/giftCard/store'
import { useUser } from '@/studio/user/store'

/** The analytics data of an order. Saved, since the app can restart during the payment. */
export type TrackedOrder = {
  order_num: string
  order_total_price: number
  gift_card_id: number
  gift_name: string
  gift_money: number
  card_amount: number
}

/** Saves an order that may still be paid later. */
export function saveOrder(order: TrackedOrder) {
  // creating the store registers the key, so that it is cleared when another customer logs in
  useGiftCards()
  storage.set(LAST_ORDER, order, 30 * MINUTE)
}

/** The number of the last order, if it was paid. */
export async function findPaidOrder() {
  const order = storage.get<TrackedOrder>(LAST_ORDER)
  if (!order) return undefined
  try {
    await fetchGiftCardOrder(order.order_num)
  } catch (failure) {
    if (!isRefusal(failure)) throw failure
    // "not paid yet" is a valid answer here, so remove the error message
    notices.toast = null
    return undefined
  }
  // two checks can run at the same time, but count the order once
  if (storage.get(LAST_ORDER)) sensors.track('gift_submitOrder', order)
  storage.remove(LAST_ORDER)
  return order.order_num
}

/** Opens the cards of the last order if it was paid. False otherwise. */
export async function openPaidCards({ replace = false } = {}) {
  if (!useUser().isLoggedIn) return false
  const orderNum = await unlessLeft(findPaidOrder())
  if (!orderNum) return false
  toast('支付成功')
  await (replace ? appRouter.replace : appRouter.push)('giftCardBuySuccess', { onum: orderNum })
  return true
}
