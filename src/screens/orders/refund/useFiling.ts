import { ref } from 'vue'
import { ApiError, ignoreApiError } from '@/core/apiError'
import { appRouter } from '@/core/navigation/appRouter'
import { presence, unlessLeft } from '@/core/navigation/presence'
import { usePageTimers } from '@/core/navigation/usePageTimers'
import { toast, toastThen, withLoading } from '@/core/notices'
import type { RefundRequest } from '@/studio/order/refundReasons'
import { useOrders } from '@/studio/order/store'

const FILED_ALREADY = 60179883322

/** After so many milliseconds without an answer the customer goes on to name an account. */
const PATIENCE = 6000

/** The ways in which the refund page files a request. */
export function useFiling() {
  const orders = useOrders()
  const timers = usePageTimers()
  /** Also while the answer is on its way: who comes back from naming an account does not file again. */
  const isFiled = ref(false)

  async function file(request: RefundRequest) {
    const isHere = presence()
    isFiled.value = true
    try {
      return (isFiled.value = await orders.newRefund(request))
    } catch (failure) {
      isFiled.value = false
      if (failure instanceof ApiError && failure.code === FILED_ALREADY && isHere()) appRouter.back()
      throw failure
    }
  }

  const succeed = (text: string) => toastThen(text, () => appRouter.push('orderList'), { icon: 'success' })

  return {
    isFiled,

    async toGiftCard(request: RefundRequest) {
      if (await unlessLeft(withLoading('提交退款中', () => file(request)))) succeed('退款成功')
      else toast('退款失败')
    },

    async sameWay(request: RefundRequest, successText: string) {
      const filing = file(request)
      // it may still fail when nobody waits for it any more
      filing.catch(ignoreApiError)
      const tooSlow = new Promise<false>(resolve => timers.timeout(() => resolve(false), PATIENCE))
      if (await unlessLeft(withLoading('提交退款中', () => Promise.race([filing, tooSlow]))))
        succeed(successText)
      else await appRouter.push('refundSupplementInfo', { onum: request.orderNum, type: 0 })
    },

    /** The next page files it, with the account that it asks for. */
    async withAccount(request: RefundRequest) {
      orders.refundChooseInfo = request
      await appRouter.push('refundSupplementInfo', { onum: request.orderNum, type: 1 })
    },
  }
}
