import { delay, difference, isEqual } from 'es-toolkit'
import { MINUTE, storage } from '@/core/storage'
import { beijingMoment, now } from '@/core/time'
import { afterChanges, forgetInterrupted, isUnderWay } from '@/core/turns'
import type { CartPlace } from '@/studio/cart/api'
import { useCart } from '@/studio/cart/store'
import { getOrderListApi } from '@/studio/order/api'
import type { PayOrder } from '@/studio/order/creation'
import { isRefunded, type Order } from '@/studio/order/records'
import { isClosed } from '@/studio/order/rules'
import { PENDING_ORDERS, useOrders } from '@/studio/order/store'
import type { ReserveOrder } from '@/studio/reservation/records'

/** One visit to a store, as checkout orders it. */
interface Visit {
  storeId?: number
  reserveTime: string
  productIds: string[]
  /** The `shopCartId`s, which stay the same when the customer chooses another time. */
  entryIds: string[]
}

/** The orders that checkout creates. Saved before the request, which can succeed although no answer comes. */
export interface PendingOrders {
  /** When the customer ordered them. */
  orderedAt: number
  visits: Visit[]
  /** Where to delete the entries once they are ordered. */
  cart?: CartPlace
  /** Numbers of earlier orders, which can be for the same visits. */
  earlier: string[]
}

export interface CreatedOrders extends PendingOrders {
  visits: (Visit & { order: Order })[]
}

export const pendingOrders = {
  read: () => storage.get<PendingOrders>(PENDING_ORDERS),
  write(pending: PendingOrders) {
    // creating the store registers this storage key, which is then removed when another customer logs in
    useOrders()
    storage.set(PENDING_ORDERS, pending, 30 * MINUTE)
  },
  remove: () => storage.remove(PENDING_ORDERS),
}

/** Numbers of the orders that checkout has made so far. */
const made = new Set<string>()
export const noteMade = (orders: PayOrder[]) => orders.forEach(({ orderNum }) => made.add(orderNum))

export const toPending = (bookings: ReserveOrder[], cartCityId?: string): PendingOrders => ({
  orderedAt: now(),
  visits: bookings.map(toVisit),
  cart: cartCityId ? { brand: bookings[0].storeType, cityId: cartCityId } : undefined,
  earlier: [...made],
})

const sorted = (ids: unknown[]) => ids.map(String).sort()

const toVisit = ({ storeId, reserveTime, products }: ReserveOrder): Visit => ({
  storeId,
  reserveTime,
  productIds: sorted(products.filter(({ isEntity }) => !isEntity).map(({ productId }) => productId)),
  entryIds: sorted(products.map(({ shopCartId }) => shopCartId)),
})

const minuteOf = (time: string) => time.slice(0, 'YYYY-MM-DD HH:mm'.length)

const isFor = (order: Order, visit: Visit) =>
  order.storeId === visit.storeId &&
  minuteOf(order.reserveTime) === minuteOf(visit.reserveTime) &&
  isEqual(sorted(order.productInfo.map(({ id }) => id)), visit.productIds)

/** The order that a booking has already, perhaps for another time. */
export function orderOf(booking: ReserveOrder, { visits }: CreatedOrders) {
  const visit = toVisit(booking)
  return visits.find(({ order, entryIds }) => isFor(order, visit) || isEqual(entryIds, visit.entryIds))?.order
}

/** Ignores cancelled and refunded orders, which can be made again. Rejects when the call fails. */
export async function findCreated(pending: PendingOrders): Promise<CreatedOrders | undefined> {
  const { list } = await getOrderListApi({ status: 'total', page: 1, pageSize: 20 })
  const orders = list.filter(
    order =>
      beijingMoment(order.createdAt) > pending.orderedAt - MINUTE &&
      !pending.earlier.includes(order.num) &&
      !(order.state === 'canceled' || isClosed(order) || isRefunded(order)),
  )
  const visits = pending.visits.flatMap(visit => {
    const order = orders.find(order => isFor(order, visit))
    return order ? { ...visit, order } : []
  })
  visits.forEach(({ order }) => made.add(order.num))
  return visits.length ? { ...pending, visits } : undefined
}

/** Time in ms between two questions for orders that can still be created. */
const PAUSE = 5000

/** The orders of the last checkout, if they exist. After a restart, waits while they can still be created. */
export async function findLastCreated() {
  for (;;) {
    const canBeLate = isUnderWay('newOrders')
    const pending = pendingOrders.read()
    const created = pending && (await findCreated(pending))
    if (created) forgetInterrupted('newOrders')
    if (created || !canBeLate) return created
    await Promise.race([afterChanges('newOrders'), delay(PAUSE)])
  }
}

/** Time in ms to wait for the clean-up of the cart, since opening the payment app would cancel it. */
const CLEAN_UP_TIMEOUT = 2000

/** Deletes what was ordered from the cart, except what is being booked again. */
export async function clearCart({ visits, cart }: PendingOrders, bookedAgain: ReserveOrder[] = []) {
  const kept = bookedAgain.flatMap(booking => toVisit(booking).entryIds)
  const ids = difference(
    visits.flatMap(({ entryIds }) => entryIds),
    kept,
  ).flatMap(id => Number(id) || [])
  if (!cart || !ids.length) return
  const cleanUp = useCart().removeOrdered(cart, ids)
  await Promise.race([cleanUp, delay(CLEAN_UP_TIMEOUT)])
}
