import { delay, isEqual } from 'es-toolkit'
import { loadAnew } from '@/core/loadAnew'
import { MINUTE, storage } from '@/core/storage'
import { beijingMoment, now } from '@/core/time'
import { afterChanges, forgetInterrupted, isUnderWay } from '@/core/turns'
import type { StoreType } from '@/studio/brands/records'
import { useCart } from '@/studio/cart/store'
import { useCoupons } from '@/studio/coupon/store'
import { getOrderListApi } from '@/studio/order/api'
import { isRefunded, type Order } from '@/studio/order/records'
import { hasGoodsToPay, isClosed } from '@/studio/order/rules'
import { PENDING_ORDERS, useOrders } from '@/studio/order/store'
import type { ReserveOrder } from '@/studio/reservation/records'
import { useReservation } from '@/studio/reservation/store'

interface Visit {
  storeId?: number
  reserveTime: string
  productIds: number[]
}

/** The orders that checkout creates. Saved before the request, which can succeed although no answer comes. */
export interface PendingOrders {
  /** When the customer ordered them. */
  orderedAt: number
  bookings: Visit[]
  /** Cart entries to delete once they are ordered. */
  cart?: { brand: StoreType; cityId: string; ids: number[] }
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

export function toPending(bookings: ReserveOrder[], cartCityId?: string): PendingOrders {
  const ids = bookings.flatMap(({ products }) =>
    products.flatMap(({ shopCartId }) => Number(shopCartId) || []),
  )
  return {
    orderedAt: now(),
    bookings: bookings.map(({ storeId, reserveTime, products }) => ({
      storeId,
      reserveTime,
      productIds: products.filter(({ isEntity }) => !isEntity).map(({ productId }) => productId),
    })),
    cart: cartCityId && ids.length ? { brand: bookings[0].storeType, cityId: cartCityId, ids } : undefined,
  }
}

const minuteOf = (time: string) => time.slice(0, 'YYYY-MM-DD HH:mm'.length)
const sorted = (ids: number[]) => ids.map(String).sort()

const isSameVisit = (one: Visit, other: Visit) =>
  one.storeId === other.storeId &&
  minuteOf(one.reserveTime) === minuteOf(other.reserveTime) &&
  isEqual(sorted(one.productIds), sorted(other.productIds))

const toVisit = ({ storeId, reserveTime, productInfo }: Order): Visit => ({
  storeId,
  reserveTime,
  productIds: productInfo.map(({ id }) => id),
})

/** Those of the bookings that have such an order. Rejects when the call fails. */
async function withOrder({ bookings }: PendingOrders, fits: (order: Order) => boolean) {
  const { list } = await getOrderListApi({ status: 'total', page: 1, pageSize: 20 })
  const visits = list.filter(fits).map(toVisit)
  return bookings.filter(booking => visits.some(visit => isSameVisit(visit, booking)))
}

const isUnpaid = (order: Order) => order.state === 'submitted' || hasGoodsToPay(order)
export const areUnpaid = async (pending: PendingOrders) => (await withOrder(pending, isUnpaid)).length > 0

/** Also finds orders that were paid meanwhile, on another phone. Cancelled and refunded ones can be made again. */
function createdBookings(pending: PendingOrders) {
  const isNew = (order: Order) => beijingMoment(order.createdAt) > pending.orderedAt - MINUTE
  const isGone = (order: Order) => order.state === 'canceled' || isClosed(order) || isRefunded(order)
  return withOrder(pending, order => isUnpaid(order) || (isNew(order) && !isGone(order)))
}
/** The back end creates all orders or none, so one is enough. */
export const wereCreated = async (pending: PendingOrders) => (await createdBookings(pending)).length > 0

/** Time in ms between two questions for orders that can still be created. */
const PAUSE = 5000

/** The orders of the last checkout, if they exist. After a restart, waits while they can still be created. */
export async function findCreated() {
  for (;;) {
    const canBeLate = isUnderWay('newOrders')
    const pending = pendingOrders.read()
    const bookings = pending ? await createdBookings(pending) : []
    if (pending && bookings.length) {
      forgetInterrupted('newOrders')
      return { ...pending, bookings }
    }
    if (!canBeLate) return
    await Promise.race([afterChanges('newOrders'), delay(PAUSE)])
  }
}

/** The customer has started another booking since. */
export function hasOtherBooking({ bookings }: PendingOrders) {
  const current = toPending(useReservation().reserveOrderList).bookings
  return current.length > 0 && !current.some(one => bookings.some(other => isSameVisit(one, other)))
}

/** Time in ms to wait for the clean-up of the cart, since opening the payment app would cancel it. */
const CLEAN_UP_TIMEOUT = 2000

/** Removes the bookings and cart entries, so that nothing is ordered twice. */
export async function clearOrdered(pending: PendingOrders) {
  const reservation = useReservation()
  const coupons = useCoupons()
  if (!hasOtherBooking(pending)) {
    reservation.reserveOrderList = []
    coupons.curChooseOrderWithCoupon = {}
  }
  void loadAnew(coupons.getAllCoupon)

  if (!pending.cart) return
  const { ids, ...place } = pending.cart
  const cleanUp = useCart().removeOrdered(place, ids)
  await Promise.race([cleanUp, new Promise(resolve => setTimeout(resolve, CLEAN_UP_TIMEOUT))])
}
