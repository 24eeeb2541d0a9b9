import { computed } from 'vue'
import { flag, text, useParams } from '@/core/navigation/params'
import { onLateReturn } from '@/core/navigation/refresh'
import { usePageVisible } from '@/core/navigation/stack'
import { useCustomerLoad } from '@/studio/login/useCustomerLoad'
import { ensureOrder } from '@/studio/order/ensureOrder'
import type { Order } from '@/studio/order/records'
import { dayAndTime } from '@/studio/reservation/days'
import type { ReserveOrder } from '@/studio/reservation/records'
import { useReservation } from '@/studio/reservation/store'

/** What the customer does on the time pages: choose the time of a new booking, or change that of an order. */
export interface BookingTask {
  booking: ReserveOrder
  order?: Order
  isLimitBuy: boolean
}

/** `task` is undefined without a booking. With `orderNo` in the address, the booking is made from that order. */
export function useBookingTask() {
  const { orderNo: orderNum, isLimitBuy } = useParams({ orderNo: text, isLimitBuy: flag })
  const reservation = useReservation()

  const order = useCustomerLoad(
    async () => {
      if (!orderNum) return
      const order = await ensureOrder(orderNum, { fresh: true })
      if (reservation.getReservingReservation?.orderNum !== orderNum || reservation.mode.purpose !== 'shoot')
        reservation.setOrderDataToReserveOrder(order, { modify: true })
      return order
    },
    { needsCustomer: !!orderNum },
  )

  // another phone can have changed the time that is marked as booked
  onLateReturn(() => orderNum && order.reload())

  // while another page covers this one, a change of the booking does not affect it
  const visible = usePageVisible()
  const booking = computed<ReserveOrder | undefined>(previous =>
    visible.value ? reservation.getReservingReservation : previous,
  )

  const task = computed((): BookingTask | undefined => {
    if (booking.value?.orderNum !== orderNum || (orderNum && !order.data)) return undefined
    return { booking: booking.value, order: order.data, isLimitBuy: isLimitBuy || !!order.data?.isLimitBuy }
  })
  return { task, order }
}

/** The current time of the order, or the time that the booking already has. */
export function bookedSlotOf({ booking, order }: BookingTask) {
  const booked = order ?? (booking.isSelected ? booking : undefined)
  return booked && { storeId: booked.storeId, ...dayAndTime(booked.reserveTime) }
}
