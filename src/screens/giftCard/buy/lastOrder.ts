import { sensors } from '@/core/analytics'
import { isRefusal } from '@/core/apiError'
import { appRouter } from '@/core/navigation/appRouter'
import { unlessLeft } from '@/core/navigation/presence'
import { notices, toast } from '@/core/notices'
import { MINUTE, storage } from '@/core/storage'
import { fetchGiftCardOrder } from '@/studio/giftCard/api'
import { LAST_ORDER, useGiftCards } from '@/studio/giftCard/store'
import { useUser } from '@/studio/user/store'

/** Analytics data of an order. They are saved with the payment, since the app may restart before its end. */
export type Figures = {
  order_num: string
  order_total_price: number
  gift_card_id: number
  gift_name: string
  gift_money: number
  card_amount: number
}

/** Saves an order that may still be paid later. */
export function noteOrder(order: Figures) {
  // opening the store marks this storage key as the customer's
  useGiftCards()
  storage.set(LAST_ORDER, order, 30 * MINUTE)
}

/** The number of the last order, if it was paid. */
export async function findPaidOrder() {
  const order = storage.get<Figures>(LAST_ORDER)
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
  const onum = await unlessLeft(findPaidOrder())
  if (!onum) return false
  toast('支付成功')
  await (replace ? appRouter.replace : appRouter.push)('giftCardBuySuccess', { onum })
  return true
}
