import { text, useParams } from '@/core/navigation/params'
import { useCustomerLoad } from '@/studio/login/useCustomerLoad'
import { ensureOrder } from '@/studio/order/ensureOrder'
import { useOrders } from '@/studio/order/store'

/** The order from the address, with the current state of its viewing. */
export function useViewing({ fresh }: { fresh: boolean }) {
  const { onum: orderNum } = useParams({ onum: text })

  return useCustomerLoad(
    async () => {
      if (!orderNum) return
      const order = await ensureOrder(orderNum, { fresh })
      const isKnown = !fresh && order.lookPhotoAppointment.appointmentInfo
      return isKnown
        ? order
        : { ...order, lookPhotoAppointment: await useOrders().getLookPhotoOrderInfo(orderNum) }
    },
    { needsCustomer: !!orderNum },
  )
}
