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
      const askViewing = () => useOrders().getLookPhotoOrderInfo(orderNum)
      if (fresh) {
        const [order, viewing] = await Promise.all([ensureOrder(orderNum, { fresh }), askViewing()])
        return { ...order, lookPhotoAppointment: viewing }
      }
      const order = await ensureOrder(orderNum)
      const isKnown = order.lookPhotoAppointment.appointmentInfo
      return isKnown ? order : { ...order, lookPhotoAppointment: await askViewing() }
    },
    { needsCustomer: !!orderNum },
  )
}
