import { sensors } from '@/core/analytics'
import { isRefusal } from '@/core/apiError'
import { appRouter } from '@/core/navigation/appRouter'
import { unlessLeft } from '@/core/navigation/presence'
import { notices, toast } from '@/core/notices'
import { MINUTE, storage } from '@/core/storage'
import { fetchGiftCardOrder } from '@/studio/giftCard/api'
import { LAST_ORDER, useGiftCards } from '@/studio/giftCard/store'
import { useUser } from '@/studio/user/store'

/** What analytics hears of a paid order. It goes with the hand-off, since the app may start anew meanwhile. */
export type Figures = {
  order_num: string
  order_total_price: number
  gift_card_id: number
  gift_name: string
  gift_money: number
  card_amount: number
}

/** Notes an order that is handed to a payment app. It may be paid after the customer has first looked back here. */
export function noteOrder(order: Figures) {
  // opening the store declares the record as the customer's
  useGiftCards()
  storage.set(LAST_ORDER, order, 30 * MINUTE)
}

/** The number of the last order, if it has been paid by now. */
export async function findPaidOrder() {
  const order = storage.get<Figures>(LAST_ORDER)
  if (!order) return undefined
  try {
    await fetchGiftCardOrder(order.order_num)
  } catch (failure) {
    if (!isRefusal(failure)) throw failure
    // that it is not paid yet is an answer, and no failure to show
    notices.toast = null
    return undefined
  }
  // two questions may run at a time
  if (storage.get(LAST_ORDER)) sensors.track('gift_submitOrder', order)
  storage.remove(LAST_ORDER)
  return order.order_num
}

/** Leads from a page that offers a purchase to the cards that have been paid by now; false when there are none. */
export async function openPaidCards({ replace = false } = {}) {
  if (!useUser().isLoggedIn) return false
  const onum = await unlessLeft(findPaidOrder())
  if (!onum) return false
  toast('支付成功')
  await (replace ? appRouter.replace : appRouter.push)('giftCardBuySuccess', { onum })
  return true
}
