import { ignoreApiError } from '@/core/apiError'
import { checkClock } from '@/core/checkClock'
import { text, useParams } from '@/core/navigation/params'
import { unlessLeft } from '@/core/navigation/presence'
import { useCustomerLoad } from '@/studio/login/useCustomerLoad'
import { ensureOrder } from '@/studio/order/ensureOrder'
import { fetchNodeDetailApi } from '@/studio/product/api'
import { useProducts } from '@/studio/product/store'
import { RESERVATION_CHANNEL } from '@/studio/reservation/records'
import { fetchCrmActivityRuleApi } from '@/studio/reservation/stepApi'
import { useReservation } from '@/studio/reservation/store'
import { useStores } from '@/studio/store/store'

/**
 * Loads the data for the step-by-step page: the server's time, and an employee's booking or the order whose
 * time changes.
 */
export function useStart() {
  const { ruleId } = useParams({ ruleId: text })
  const reservation = useReservation()

  return useCustomerLoad(
    async () => {
      const booking = reservation.reserveOrderList[0]
      if (!ruleId && !booking) return

      const isTimeChange = !ruleId && booking.orderNum && reservation.mode.purpose === 'shoot'
      const [order] = await Promise.all([
        isTimeChange ? ensureOrder(booking.orderNum) : undefined,
        ruleId && takeStaffBooking(ruleId),
        checkClock().catch(ignoreApiError),
      ])
      return { order }
    },
    { needsCustomer: !!ruleId },
  )
}

async function takeStaffBooking(ruleId: string) {
  const rule = await fetchCrmActivityRuleApi({ ruleId })
  if (!rule) return
  const { storeCityId, storeType, storeId, categoryId } = rule
  const hidden = rule.productInfo.filter(({ isHidden }) => isHidden).at(-1)
  const [stores, category] = await unlessLeft(
    Promise.all([
      useStores().getStoresByCityCode({ cityCode: String(storeCityId), storeType }),
      hidden
        ? useProducts().fetchProdDetail({ storeId, productId: hidden.productId })
        : fetchNodeDetailApi(categoryId, storeCityId, storeType, RESERVATION_CHANNEL.TIME_LIMITED),
    ]),
  )
  useReservation().setCrmReserveDataToReserveOrder(rule, category, stores)
}
