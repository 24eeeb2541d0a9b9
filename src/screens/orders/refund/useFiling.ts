import { computed, watch } from 'vue'
import { ApiError, ignoreApiError } from '@/core/apiError'
import { appRouter } from '@/core/navigation/appRouter'
import { presence, unlessLeft } from '@/core/navigation/presence'
import { usePageVisible } from '@/core/navigation/stack'
import { usePageTimers } from '@/core/navigation/usePageTimers'
import { toast, toastThen, withLoading } from '@/core/notices'
import type { RefundRequest } from '@/studio/order/refundReasons'
import { useOrders } from '@/studio/order/store'
import { REFUND_FILED } from './payee'

const isFiledAlready = (failure: unknown) => failure instanceof ApiError && failure.code === 60179883322

/** The time in ms after which a customer without an answer is asked for an account. */
const ANSWER_TIMEOUT = 6000

export function useFiling(orderNum: string) {
  const orders = useOrders()
  const timers = usePageTimers()
  const visible = usePageVisible()
  /** Stays true when the customer returns from the account page before the answer. */
  const isFiling = computed(() => orders.refunds[orderNum] === 'filing')
  let successText = REFUND_FILED

  /** Filed here or on the account page. */
  const isFiled = computed(() => orders.refunds[orderNum] === 'filed')
  if (isFiled.value) orders.refunds[orderNum] = undefined
  // waits until the customer returns from the account page
  watch(
    () => isFiled.value && visible.value,
    canShow => canShow && toastThen(successText, () => appRouter.push('orderList'), { icon: 'success' }),
  )

  async function file(request: RefundRequest, onNoAnswer?: () => void) {
    const isHere = presence()
    try {
      const isTaken = await orders.newRefund(request, onNoAnswer)
      if (isTaken && !isHere()) toast(successText, { icon: 'success' })
      return isTaken
    } catch (failure) {
      if (isFiledAlready(failure) && isHere()) appRouter.back()
      throw failure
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
      let stopTimeout = () => {}
      const tooSlow = new Promise<false>(resolve => {
        stopTimeout = timers.timeout(() => resolve(false), ANSWER_TIMEOUT)
      })
      // when the connection broke there may be no refund, so do not ask for an account
      const filing = file(request, stopTimeout)
      // handles a failure that comes after the timeout
      filing.catch(ignoreApiError)
      if (await unlessLeft(withLoading('提交退款中', () => Promise.race([filing, tooSlow])))) return
      await appRouter.push('refundSupplementInfo', { onum: request.orderNum, type: 0 })
      const isHere = presence()
      filing.catch(failure => !isFiledAlready(failure) && isHere() && appRouter.back())
    },

    /** The next page asks for an account and files the refund. */
    async withAccount(request: RefundRequest) {
      successText = REFUND_FILED
      orders.refundChooseInfo = request
      await appRouter.push('refundSupplementInfo', { onum: request.orderNum, type: 1 })
    },
  }
}
