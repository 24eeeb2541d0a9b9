import { reactive, shallowRef } from 'vue'
import { ignoreApiError } from '@/core/apiError'
import { appRouter } from '@/core/navigation/appRouter'
import { isOnScreen, usePage } from '@/core/navigation/stack'
import { whenReconnected } from '@/core/network'
import { confirm, toast, withLoading } from '@/core/notices'
import { useExclusive } from '@/core/useExclusive'
import { useLinkLogin } from '@/studio/login/useLinkLogin'
import { handOffPay, usePayReturn } from '@/studio/pay/handOff'
import type { PayMethod } from '@/studio/pay/records'
import { useUser } from '@/studio/user/store'
import { findPaidOrder, saveOrder, type TrackedOrder } from './lastOrder'

const OTHERS_ORDER = '您付款时使用的是另一个账号，请登录那个账号查看礼品卡'

/** Opens the payment app, and the result page when the customer is back. */
export function usePayment() {
  const page = usePage()
  const linkLogin = useLinkLogin()
  /** The order whose payment is not confirmed yet. */
  const pending = shallowRef<TrackedOrder>()
  const isUnanswered = shallowRef(false)
  let buyer: number | undefined

  const { run: ask } = useExclusive(async () => {
    if (!pending.value) return
    try {
      const orderNum = await withLoading('加载中', () => linkLogin().then(findPaidOrder), page)
      settle()
      if (orderNum) toast('支付成功')
      // another tab has changed the login during the payment, so the result is unknown here
      const isOthers = !orderNum && !!buyer && buyer !== useUser().base.id
      if (isOthers) void confirm({ content: OTHERS_ORDER, showCancel: false })
      else if (isOnScreen(page))
        await (orderNum
          ? appRouter.push('giftCardBuySuccess', { onum: orderNum })
          : appRouter.push('giftCardBuyFail'))
      pending.value = undefined
      isUnanswered.value = false
    } catch (failure) {
      ignoreApiError(failure)
      isUnanswered.value = true
      whenReconnected(ask)
    }
  })

  const { endWait, settle } = usePayReturn<TrackedOrder & { buyerId?: number }>(
    (_orders, { buyerId, ...order }) => {
      buyer = buyerId
      pending.value = order
      saveOrder(order)
      void ask()
    },
    { untilSettled: true },
  )

  async function handOff(type: PayMethod, order: TrackedOrder) {
    pending.value = order
    saveOrder(order)
    const { order_num: orderNum, order_total_price: payAmount } = order
    const orders = [{ orderNum, payAmount, orderType: 'gift_card_order' as const }]
    // if the payment app does not open, check the order at once
    await handOffPay({ orders, isSplit: false, type, memo: { ...order, buyerId: useUser().base.id } }).catch(
      () => ask(),
    )
  }

  return reactive({ pending, isUnanswered, handOff, endWait, ask })
}
