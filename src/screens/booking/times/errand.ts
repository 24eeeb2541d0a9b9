import { computed } from 'vue'
import { flag, text, useParams } from '@/core/navigation/params'
import { usePageVisible } from '@/core/navigation/stack'
import { useCustomerLoad } from '@/studio/login/useCustomerLoad'
import { ensureOrder } from '@/studio/order/ensureOrder'
import type { Order } from '@/studio/order/records'
import { dayAndTime } from '@/studio/reservation/days'
import type { ReserveOrder } from '@/studio/reservation/records'
import { useReservation } from '@/studio/reservation/store'

/** The purpose of the time pages: a new booking, or an order to move. */
export interface Errand {
  booking: ReserveOrder
  order?: Order
  isLimitBuy: boolean
}

/** Undefined without a booking. With `orderNo` in the address, the booking is created from that order. */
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

  // a covered page keeps its booking until it is shown again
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

/** The current time of the order, or the time that the booking already has. */
export function bookedSlotOf({ booking, order }: Errand) {
  const holder = order ?? (booking.isSelected ? booking : undefined)
  return holder && { storeId: holder.storeId, ...dayAndTime(holder.reserveTime) }
}
