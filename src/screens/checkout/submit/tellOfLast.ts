import { delay, uniq } from 'es-toolkit'
import { appRouter } from '@/core/navigation/appRouter'
import { unlessLeft } from '@/core/navigation/presence'
import { confirm, toastThen } from '@/core/notices'
import { SECOND } from '@/core/storage'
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
  const repeated = uniq(
    bookings.flatMap(booking => booking.products.flatMap(product => orderOf(booking, product, last) ?? [])),
  )
  const seesOrders = repeated.length > 0 && (await prefersToSee(repeated))
  if (seesOrders)
    reservation.reserveOrderList = bookings.flatMap(booking => {
      const products = booking.products.filter(product => !orderOf(booking, product, last))
      return products.some(({ isEntity }) => !isEntity) ? { ...booking, products } : []
    })
  const goesOn = reservation.reserveOrderList.length > 0
  void clearCart(last, reservation.reserveOrderList)
  pendingOrders.finish(last.visits.map(({ order }) => ({ orderNum: order.num })))
  if (seesOrders) await unlessLeft(goesOn ? openAbove(repeated[0]) : openOrders())
  if (repeated.length) return ''

  const isUnpaid = last.visits.some(({ order }) => toUnpaidOrder(order))
  const notice = isUnpaid ? '订单已经生成，请尽快支付' : '上一个订单已支付成功'
  if (!goesOn) toastThen(notice, openOrders)
  return notice
}

/** False to order again. After a step back, checkout closes, and asks again next time. */
async function prefersToSee(orders: Order[]) {
  const visits = orders.map(
    ({ storeName, reserveTime, stateText }) => `${storeName} ${reserveTime.slice(0, 16)} ${stateText}`,
  )
  const answer = await unlessLeft(
    confirm({
      content: ['您已经预约过：', ...visits].join('\n'),
      confirmText: '查看订单',
      cancelText: '再预约一次',
    }),
  )
  if (answer === undefined) {
    appRouter.back()
    await unlessLeft(delay(SECOND))
  }
  return answer
}

/** Leaves checkout open below, for the other shoots. */
const openAbove = (order: Order) =>
  toUnpaidOrder(order)
    ? appRouter.push('repayment', { onum: order.num })
    : appRouter.push('waitShooting', { page: 1, onum: order.num })

export const openOrders = () => appRouter.push('orderList')
