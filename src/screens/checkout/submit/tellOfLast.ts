import { Outdated } from '@/core/apiError'
import { appRouter } from '@/core/navigation/appRouter'
import { unlessLeft } from '@/core/navigation/presence'
import { confirm, toastThen } from '@/core/notices'
import type { Order } from '@/studio/order/records'
import { useReservation } from '@/studio/reservation/store'
import { toUnpaidOrder } from '../unpaidOrder'
import { clearCart, type CreatedOrders, orderOf, pendingOrders } from './pendingOrders'

/**
 * Who has left a slow checkout, or restarted the app, may not know what it has ordered. Asks before the same is ordered
 * again. Returns a notice for the booking that goes on, and rejects silently when the customer leaves checkout.
 */
export async function tellOfLast(last: CreatedOrders) {
  const reservation = useReservation()
  const bookings = reservation.reserveOrderList
  const orders = bookings.flatMap(booking => orderOf(booking, last) ?? [])
  const seesOrders = orders.length > 0 && (await unlessLeft(prefersToSee(orders)))
  if (seesOrders === undefined) {
    appRouter.back()
    throw new Outdated()
  }
  if (seesOrders) reservation.reserveOrderList = bookings.filter(booking => !orderOf(booking, last))
  const goesOn = reservation.reserveOrderList.length > 0
  void clearCart(last, reservation.reserveOrderList)
  pendingOrders.remove()
  if (seesOrders) await unlessLeft(goesOn ? openAbove(orders[0]) : openOrders())
  if (orders.length) return ''

  const isUnpaid = last.visits.some(({ order }) => toUnpaidOrder(order))
  const notice = isUnpaid ? '订单已经生成，请尽快支付' : '上一个订单已支付成功'
  if (!goesOn) toastThen(notice, openOrders)
  return notice
}

/** False to order again, undefined after a step back. */
const prefersToSee = (orders: Order[]) =>
  confirm({
    content: [
      '您已经预约过：',
      ...orders.map(
        ({ storeName, reserveTime, stateText }) => `${storeName} ${reserveTime.slice(0, 16)} ${stateText}`,
      ),
    ].join('\n'),
    confirmText: '查看订单',
    cancelText: '再预约一次',
  })

/** Leaves checkout open below, for the other shoots. */
const openAbove = (order: Order) =>
  toUnpaidOrder(order)
    ? appRouter.push('repayment', { onum: order.num })
    : appRouter.push('waitShooting', { page: 1, onum: order.num })

export function openOrders() {
  pendingOrders.remove()
  return appRouter.push('orderList')
}
