import { reactive, shallowRef } from 'vue'
import { sensors } from '@/core/analytics'
import { ignoreApiError, isRefusal } from '@/core/apiError'
import { appRouter } from '@/core/navigation/appRouter'
import { isOnScreen, usePage } from '@/core/navigation/stack'
import { toast, withLoading } from '@/core/notices'
import { useExclusive } from '@/core/useExclusive'
import { fetchGiftCardOrder } from '@/studio/giftCard/api'
import { useLinkLogin } from '@/studio/login/useLinkLogin'
import { handOffPay, usePayReturn } from '@/studio/pay/handOff'
import type { PayMethod } from '@/studio/pay/records'

/** What analytics hears of a paid order. It goes with the hand-off, since the app may start anew meanwhile. */
export type Figures = {
  order_num: string
  order_total_price: number
  gift_card_id: number
  gift_name: string
  gift_money: number
  card_amount: number
}

/** Hands an order to a payment app, and leads to its result when the customer is back. */
export function usePayment(onPaid: () => void) {
  const page = usePage()
  const linkLogin = useLinkLogin()
  /** The order of which it is not yet known whether it was paid. */
  const pending = shallowRef<Figures>()
  const isUnanswered = shallowRef(false)

  const { run: ask } = useExclusive(async () => {
    const figures = pending.value
    if (!figures) return
    try {
      await withLoading('加载中', () => linkLogin().then(() => fetchGiftCardOrder(figures.order_num)), page)
      settle()
      sensors.track('gift_submitOrder', figures)
      onPaid()
      if (isOnScreen(page)) {
        toast('支付成功')
        await appRouter.push('giftCardBuySuccess', { onum: figures.order_num })
      }
    } catch (failure) {
      ignoreApiError(failure)
      if (!isRefusal(failure)) return void (isUnanswered.value = true)
      settle()
      if (isOnScreen(page)) await appRouter.push('giftCardBuyFail')
    }
    pending.value = undefined
    isUnanswered.value = false
  })

  const { endWait, settle } = usePayReturn<Figures>(
    (_orders, figures) => {
      pending.value = figures
      void ask()
    },
    { untilSettled: true },
  )

  async function handOff(type: PayMethod, figures: Figures) {
    pending.value = figures
    const { order_num: orderNum, order_total_price: payAmount } = figures
    const orders = [{ orderNum, payAmount, orderType: 'gift_card_order' as const }]
    // a payment app that cannot be opened counts as a return
    await handOffPay({ orders, isSplit: false, type, memo: figures }).catch(() => ask())
  }

  return reactive({ pending, isUnanswered, handOff, endWait, ask })
}
