import { delay, difference, pick } from 'es-toolkit'
import { HOUR, MINUTE, storage } from '@/core/storage'
import { beijingMoment, now, withoutSeconds } from '@/core/time'
import { afterChanges, forgetInterrupted, isUnderWay } from '@/core/turns'
import type { CartPlace } from '@/studio/cart/api'
import { useCart } from '@/studio/cart/store'
import { getOrderListApi } from '@/studio/order/api'
import { isRefunded, type Order } from '@/studio/order/records'
import { isClosed } from '@/studio/order/rules'
import { KNOWN_ORDERS, PENDING_ORDERS, useOrders } from '@/studio/order/store'
import type { ReserveOrder, ReserveProduct } from '@/studio/reservation/records'

interface Visit {
  storeId?: number
  reserveTime: string
  /** With goods. Their `shopCartId`s stay the same when the customer chooses another time. */
  products: Pick<ReserveProduct, 'productId' | 'subPackageId' | 'shopCartId'>[]
}

/** The orders that checkout creates. Saved before the request, which can succeed although no answer comes. */
export interface PendingOrders {
  /** When the customer ordered them. */
  orderedAt: number
  visits: Visit[]
  /** Where to delete the entries once they are ordered. */
  cart?: CartPlace
}

export interface CreatedOrders extends PendingOrders {
  visits: (Visit & { order: Order })[]
}

/** Numbers of the orders that the customer knows. The next checkout does not take them for its own. */
const knownOrders = () => storage.get<string[]>(KNOWN_ORDERS) ?? []

export const pendingOrders = {
  read: () => storage.get<PendingOrders>(PENDING_ORDERS),
  write(pending: PendingOrders) {
    // creating the store registers the storage keys, which are then removed when another customer logs in
    useOrders()
    storage.set(PENDING_ORDERS, pending, 30 * MINUTE)
  },
  remove: () => storage.remove(PENDING_ORDERS),
  /** The customer has been told of the orders. */
  finish(orderNums: string[]) {
    storage.set(KNOWN_ORDERS, [...knownOrders(), ...orderNums], HOUR)
    pendingOrders.remove()
  },
}

export const toPending = (bookings: ReserveOrder[], cartCityId?: string): PendingOrders => ({
  orderedAt: now(),
  visits: bookings.map(({ storeId, reserveTime, products }) => ({
    storeId,
    reserveTime,
    products: products.map(product => pick(product, ['productId', 'subPackageId', 'shopCartId'])),
  })),
  cart: cartCityId ? { brand: bookings[0].storeType, cityId: cartCityId } : undefined,
})

/** Store and minute. The time of a booking also has seconds. */
const timeOf = ({ storeId, reserveTime }: Pick<Visit, 'storeId' | 'reserveTime'>) =>
  `${storeId} ${withoutSeconds(reserveTime)}`

/** Cancelled and refunded orders do not count, since they can be made again. Rejects when the call fails. */
export async function findCreated(pending: PendingOrders): Promise<CreatedOrders | undefined> {
  const { list } = await getOrderListApi({ status: 'total', page: 1, pageSize: 20 })
  const known = knownOrders()
  const orders = list.filter(
    order =>
      beijingMoment(order.createdAt) > pending.orderedAt - MINUTE &&
      !known.includes(order.num) &&
      !(order.state === 'canceled' || isClosed(order) || isRefunded(order)),
  )
  const visits = pending.visits.flatMap(visit => {
    const isOrdered = ({ id }: Order['productInfo'][number]) =>
      visit.products.some(({ productId }) => productId === id)
    const order = orders.find(order => timeOf(order) === timeOf(visit) && order.productInfo.some(isOrdered))
    return order ? { ...visit, order } : []
  })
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

/** A package counts as a whole, since its price does, too. */
const unitOf = ({ productId, subPackageId }: Visit['products'][number]) =>
  subPackageId ? `package-${subPackageId}` : productId

/** The order that a product has already, perhaps for a time that the customer has changed since. */
export const orderOf = (booking: ReserveOrder, product: ReserveProduct, { visits }: CreatedOrders) =>
  visits.find(visit =>
    visit.products.some(
      ordered =>
        unitOf(ordered) === unitOf(product) &&
        (ordered.shopCartId === product.shopCartId ||
          (!product.isEntity && timeOf(visit) === timeOf(booking))),
    ),
  )?.order

/** Time in ms to wait for the clean-up of the cart, since opening the payment app would cancel it. */
const CLEAN_UP_TIMEOUT = 2000

/** Deletes what was ordered from the cart, except what is being booked again. */
export async function removeFromCart({ visits, cart }: PendingOrders, bookedAgain: ReserveOrder[] = []) {
  const entriesOf = (bookings: Pick<Visit, 'products'>[]) =>
    bookings.flatMap(({ products }) => products.map(({ shopCartId }) => shopCartId))
  // what was not in the cart has a text as id
  const ids = difference(entriesOf(visits), entriesOf(bookedAgain)).flatMap(id => Number(id) || [])
  if (!cart || !ids.length) return
  const cleanUp = useCart().removeOrdered(cart, ids)
  await Promise.race([cleanUp, delay(CLEAN_UP_TIMEOUT)])
}
