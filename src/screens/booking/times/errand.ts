import { computed } from 'vue'
import { flag, text, useParams } from '@/core/navigation/params'
import { usePageVisible } from '@/core/navigation/stack'
import { useCustomerLoad } from '@/studio/login/useCustomerLoad'
import { ensureOrder } from '@/studio/order/ensureOrder'
import type { Order } from '@/studio/order/records'
import { dayAndTime } from '@/studio/reservation/days'
import type { ReserveOrder } from '@/studio/reservation/records'
import { useReservation } from '@/studio/reservation/store'

/** What a time page is there for: a new booking, or an order that is moved. */
export interface Errand {
  booking: ReserveOrder
  order?: Order
  isLimitBuy: boolean
}

/** Gives no errand where there is no booking. With `orderNo` in the address, it is made from that order. */
export function useErrand() {
  const { orderNo, isLimitBuy } = useParams({ orderNo: text, isLimitBuy: flag })
  const reservation = useReservation()

  const order = useCustomerLoad(
    async () => {
      if (!orderNo) return
      const order = await ensureOrder(orderNo, { fresh: true })
      if (reservation.getReservingReservation?.orderNum !== orderNo || reservation.mode.purpose !== 'shoot')
        reservation.setOrderDataToReserveOrder(order, { modify: true })
      return order
    },
    { needsCustomer: !!orderNo },
  )

  // a covered page keeps its booking: it starts over when it shows again
  const visible = usePageVisible()
  const booking = computed<ReserveOrder | undefined>(kept =>
    visible.value ? reservation.getReservingReservation : kept,
  )

  const errand = computed((): Errand | undefined => {
    if (booking.value?.orderNum !== orderNo || (orderNo && !order.data)) return undefined
    return { booking: booking.value, order: order.data, isLimitBuy: isLimitBuy || !!order.data?.isLimitBuy }
  })
  return { errand, order }
}

/** The slot that the order has, or that the booking has taken to checkout. */
export function bookedSlotOf({ booking, order }: Errand) {
  const holder = order ?? (booking.isSelected ? booking : undefined)
  return holder && { storeId: holder.storeId, ...dayAndTime(holder.reserveTime) }
}
