import { computed, reactive, ref, watch } from 'vue'
import { gotNoReply, ignoreApiError, isRefusal, Outdated } from '@/core/apiError'
import { inWechat } from '@/core/host'
import { appRouter } from '@/core/navigation/appRouter'
import { presence } from '@/core/navigation/presence'
import { onPageShow, usePageVisible } from '@/core/navigation/stack'
import { toast, toastThen, withLoading } from '@/core/notices'
import { storage } from '@/core/storage'
import { useLoad } from '@/core/useLoad'
import { checkAuth, runningLogin, toLogin } from '@/studio/login/login'
import { PayCancelled, PayDeclined } from '@/studio/pay/bridges'
import type { PayOutcome } from '@/studio/pay/linkPay'
import type { PayMethod } from '@/studio/pay/records'
import { useUser } from '@/studio/user/store'

const RESULTS = {
  paid: ['payLinkResSuccess', 0],
  alreadyPaid: ['payLinkResSuccess', 1],
  inReview: ['payLinkResWaiting', 0],
  failed: ['payLinkResFail', 0],
  invalid: ['payLinkResFail', 1],
} as const
const showResult = (result: keyof typeof RESULTS) =>
  void appRouter.replaceAll(RESULTS[result][0], { type: RESULTS[result][1] })

/** The time in ms that the browser may take to open the web cashier. */
const CASHIER_TIMEOUT = 3000

interface PayLinkPage<T> {
  /** From the link. Nothing is loaded without it. */
  code: string
  load: (code: string) => Promise<T>
  /** Only 'due' can be paid. Other stages than that and 'closed' open a result page. */
  stageOf: (data: T) => 'due' | 'closed' | keyof typeof RESULTS
  amountOf: (data: T) => number
  /** What the amount is for, when an order is paid in parts. */
  partOf?: (data: T) => string | undefined
  pay: (data: T, type: PayMethod) => Promise<PayOutcome>
  /** For links with an order number: signs in at WeChat once, and shows no toast on success. */
  byOrder?: boolean
}

/** The shared logic of all payment links. Viewing needs no login, paying does. */
export function usePayLink<T>({ code, load, stageOf, amountOf, partOf, pay, byOrder }: PayLinkPage<T>) {
  const user = useUser()
  const hasWechat = computed(() => inWechat && !!user.base.openId)
  const method = ref<PayMethod>()
  const isPaying = ref(false)
  const isVisible = usePageVisible()

  async function signIn() {
    const isBackFromWechat = byOrder && storage.get('hasWxAuth')
    if (byOrder) storage.remove('hasWxAuth')
    await (isBackFromWechat ? undefined : checkAuth().catch(ignoreApiError))
    await runningLogin()
  }

  const link = useLoad(
    async () => {
      const isHere = presence()
      if (!code) return undefined
      await signIn()
      const data = await load(code).catch(failure => {
        // without an answer, the link may still be good, or even paid
        if (!isRefusal(failure)) throw failure
        return undefined
      })
      if (!isHere() || isPaying.value) return data

      const stage = data ? stageOf(data) : 'invalid'
      if (stage === 'due') method.value ??= bestMethod()
      else if (stage === 'closed') toast('支付链接已失效')
      else return void showResult(stage)
      return data
    },
    { immediate: false },
  )
  const bestMethod = () => (hasWechat.value ? 'wx' : 'alipay')
  // the openId arrives shortly after the login
  watch(hasWechat, () => {
    if (method.value && !isPaying.value) method.value = bestMethod()
  })
  onPageShow(() => isPaying.value || link.reload())

  const isOtherPayment = (data: T, before: T) =>
    amountOf(data) !== amountOf(before) || partOf?.(data) !== partOf?.(before)
  // a colleague has paid, or the customer in another app; deposit and balance can be the same amount
  watch(
    () => link.data,
    (data, before) => {
      if (data && before && stageOf(data) === 'due' && isOtherPayment(data, before))
        toast('待付款项有变化，请确认后再支付')
    },
  )

  async function confirm() {
    if (isPaying.value || link.status === 'loading') return
    if (!user.isLoggedIn) return void toLogin()
    const [before, type] = [link.data, method.value]
    if (!type) return toast('请选择支付方式')
    if (!before) return toast('订单状态异常，请联系相关门店哦～')
    if (type === 'wx' && !hasWechat.value) {
      method.value = undefined
      return toast('微信支付暂时不可用，请选择其他支付方式哦～')
    }

    const isHere = presence()
    await link.reload()
    const { data, status } = link
    // the customer has read why
    if (!data || status === 'failed' || stageOf(data) !== 'due' || !isHere()) return
    if (isOtherPayment(data, before)) return

    isPaying.value = true
    try {
      const outcome = await withLoading('加载中', () => pay(data, type))
      if (outcome === 'left' || !isHere()) setTimeout(enableAgain, CASHIER_TIMEOUT)
      else if (byOrder) showResult('paid')
      else toastThen('支付成功', () => showResult('paid'), { icon: 'success', duration: 1000 })
    } catch (failure) {
      if (!(failure instanceof PayDeclined)) ignoreApiError(failure)
      if (failure instanceof Outdated || !isHere()) return enableAgain()
      const isCancelled = failure instanceof PayCancelled
      const text = isCancelled ? '支付已取消' : `支付失败：${(failure as Error).message}`
      if (!isCancelled && !gotNoReply(failure))
        return toastThen(text, () => showResult('failed'), { icon: 'error' })
      toast(text, { icon: 'error' })
      enableAgain()
    }
  }

  /** Reloads the order, which may be paid by now. */
  function enableAgain() {
    isPaying.value = false
    if (isVisible.value) void link.reload()
  }

  return reactive({
    data: computed(() => link.data),
    amount: computed(() => (link.data ? amountOf(link.data) : 0)),
    hasFailed: computed(() => link.status === 'failed' && !link.data),
    /** Without a code, the form stays empty. */
    isReady: computed(() => !code || !!link.data),
    isBusy: computed(() => isPaying.value || link.status === 'loading'),
    method,
    hasWechat,
    confirm,
    reload: link.reload,
  })
}
