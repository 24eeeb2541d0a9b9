import { computed, ref, watch } from 'vue'
import { ApiError, ignoreApiError } from '@/core/apiError'
import { appRouter } from '@/core/navigation/appRouter'
import { presence, unlessLeft } from '@/core/navigation/presence'
import { usePageVisible } from '@/core/navigation/stack'
import { usePageTimers } from '@/core/navigation/usePageTimers'
import { toast, toastThen, withLoading } from '@/core/notices'
import type { RefundRequest } from '@/studio/order/refundReasons'
import { useOrders } from '@/studio/order/store'
import { REFUND_FILED } from './payee'

const FILED_ALREADY = 60179883322

/** Time in ms without an answer, after which the customer can enter an account. */
const PATIENCE = 6000

/** Files a refund. False when it was refused. A customer who has left the page gets a toast. */
export async function fileRefund(request: RefundRequest, successText = REFUND_FILED) {
  const isHere = presence()
  const isFiled = await useOrders().newRefund(request)
  if (isFiled && !isHere()) toast(successText, { icon: 'success' })
  return isFiled
}

export function useFiling(orderNum: string) {
  const orders = useOrders()
  const timers = usePageTimers()
  const visible = usePageVisible()
  /** Stays true when the customer returns from the account page before the answer. */
  const isFiling = ref(false)
  let successText = REFUND_FILED

  orders.filedRefund = ''
  /** Filed here or on the account page. */
  const isFiled = computed(() => orders.filedRefund === orderNum)
  // at once, or when the customer returns to this page
  watch(
    () => isFiled.value && visible.value,
    isDue => isDue && toastThen(successText, () => appRouter.push('orderList'), { icon: 'success' }),
  )

  async function file(request: RefundRequest) {
    const isHere = presence()
    isFiling.value = true
    try {
      return await fileRefund(request, successText)
    } catch (failure) {
      if (failure instanceof ApiError && failure.code === FILED_ALREADY && isHere()) appRouter.back()
      throw failure
    } finally {
      isFiling.value = false
    }
  }

  return {
    isFiling,
    isFiled,

    async toGiftCard(request: RefundRequest) {
      successText = '退款成功'
      if (!(await unlessLeft(withLoading('提交退款中', () => file(request))))) toast('退款失败')
    },

    async sameWay(request: RefundRequest, text: string) {
      successText = text
      const filing = file(request)
      // a late failure must not be unhandled
      filing.catch(ignoreApiError)
      const tooSlow = new Promise<false>(resolve => timers.timeout(() => resolve(false), PATIENCE))
      if (!(await unlessLeft(withLoading('提交退款中', () => Promise.race([filing, tooSlow])))))
        await appRouter.push('refundSupplementInfo', { onum: request.orderNum, type: 0 })
    },

    /** The next page asks for an account and files the refund. */
    async withAccount(request: RefundRequest) {
      successText = REFUND_FILED
      orders.refundChooseInfo = request
      await appRouter.push('refundSupplementInfo', { onum: request.orderNum, type: 1 })
    },
  }
}
