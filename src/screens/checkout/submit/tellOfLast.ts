import { delay, uniq } from 'es-toolkit'
import { Outdated } from '@/core/apiError'
import { appRouter } from '@/core/navigation/appRouter'
import { unlessLeft } from '@/core/navigation/presence'
import { confirm, toastThen } from '@/core/notices'
import { SECOND } from '@/core/storage'
import { withoutSeconds } from '@/core/time'
import type { Order } from '@/studio/order/records'
import type { ReserveOrder } from '@/studio/reservation/records'
import { useReservation } from '@/studio/reservation/store'
import { toUnpaidOrder } from '../unpaidOrder'
import { type CreatedOrders, orderOf, pendingOrders, removeFromCart } from './pendingOrders'

/**
 * Who has left a slow checkout, or restarted the app, may not know what it has ordered. Asks before the same is ordered
 * again. Returns a notice for the booking that goes on, and rejects silently when the customer leaves checkout.
 */
export async function tellOfLast(last: CreatedOrders) {
  const reservation = useReservation()
  const bookings = reservation.reserveOrderList
  const orders = uniq(
    bookings.flatMap(booking => booking.products.flatMap(product => orderOf(booking, product, last) ?? [])),
  )
  const restOf = (booking: ReserveOrder) =>
    booking.products.filter(product => !orderOf(booking, product, last))
  const others = bookings.filter(booking => restOf(booking).some(({ isEntity }) => !isEntity))
  const hasOthers = others.some(({ isSelected }) => isSelected)

  const seesOrders = orders.length > 0 && (await prefersToSee(orders, hasOthers))
  if (seesOrders) {
    // changed in place, since the page of times below keeps its booking
    for (const booking of others) booking.products = restOf(booking)
    reservation.reserveOrderList = others
  }
  void removeFromCart(last, reservation.reserveOrderList)
  pendingOrders.finish(last.visits.map(({ order }) => order.num))
  if (seesOrders) await unlessLeft(hasOthers ? openAbove(orders[0]) : openOrders())
  if (orders.length) return ''

  const isUnpaid = last.visits.some(({ order }) => toUnpaidOrder(order))
  const notice = isUnpaid ? '订单已经生成，请尽快支付' : '上一个订单已支付成功'
  if (!bookings.length) toastThen(notice, openOrders)
  return notice
}

/** False to order again. After a step back, checkout closes, and asks again next time. */
async function prefersToSee(orders: Order[], hasOthers: boolean) {
  const lines = orders.flatMap(({ productInfo, storeName, reserveTime, stateText }) => [
    productInfo.map(({ name }) => name).join('、'),
    `${storeName} ${withoutSeconds(reserveTime)} ${stateText}`,
  ])
  if (hasOthers) lines.push('其余产品还没有预约，看完请返回继续')
  const answer = await unlessLeft(
    confirm({
      content: ['您已经预约过：', ...lines].join('\n'),
      confirmText: '查看订单',
      cancelText: '再预约一次',
    }),
  )
  if (answer !== undefined) return answer
  appRouter.back()
  await delay(SECOND)
  throw new Outdated()
}

/** Leaves checkout open below, for the other shoots. */
const openAbove = (order: Order) =>
  toUnpaidOrder(order)
    ? appRouter.push('repayment', { onum: order.num })
    : appRouter.push('waitShooting', { page: 1, onum: order.num })

export const openOrders = () => appRouter.push('orderList')
