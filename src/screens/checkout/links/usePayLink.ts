import { computed, reactive, ref, watch } from 'vue'
import { ignoreApiError, Outdated } from '@/core/apiError'
import { inWechat } from '@/core/host'
import { appRouter } from '@/core/navigation/appRouter'
import { presence } from '@/core/navigation/presence'
import { onPageShow, usePageVisible } from '@/core/navigation/stack'
import { toast, toastThen, withLoading } from '@/core/notices'
import { storage } from '@/core/storage'
import { useLoad } from '@/core/useLoad'
import { checkAuth, runningLogin, toLogin } from '@/studio/login/login'
import { PayDeclined } from '@/studio/pay/bridges'
import type { PayOutcome } from '@/studio/pay/linkPay'
import type { PayMethod } from '@/studio/pay/records'
import { useUser } from '@/studio/user/store'

const RESULTS = {
  paid: ['payLinkResSuccess', 0],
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
  /** Other stages than 'due' and 'closed' open a result page. */
  stageOf?: (data: T) => 'due' | 'closed' | keyof typeof RESULTS
  pay: (data: T, type: PayMethod) => Promise<PayOutcome>
  /** For links with an order number: signs in at WeChat once, and shows no toast on success. */
  byOrder?: boolean
}

/** The shared logic of all payment links. Viewing needs no login, paying does. */
export function usePayLink<T>({ code, load, stageOf, pay, byOrder }: PayLinkPage<T>) {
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
      const data = await load(code).catch(ignoreApiError)
      if (!isHere() || isPaying.value) return data

      const stage = data ? (stageOf?.(data) ?? 'due') : 'invalid'
      if (stage === 'due') preselect()
      else if (stage === 'closed') toast('支付链接已失效')
      else return void showResult(stage)
      return data
    },
    { immediate: false },
  )
  const preselect = () => (method.value = hasWechat.value ? 'wx' : 'alipay')
  // the openId arrives shortly after the login
  watch(hasWechat, () => method.value && !isPaying.value && preselect())
  onPageShow(() => isPaying.value || link.reload())

  async function confirm() {
    if (isPaying.value || link.status === 'loading') return
    if (!user.isLoggedIn) return void toLogin()
    const [data, type] = [link.data, method.value]
    if (!type) return toast('请选择支付方式')
    if (!data) return toast('订单状态异常，请联系相关门店哦～')
    if (type === 'wx' && !hasWechat.value) {
      method.value = undefined
      return toast('微信支付暂时不可用，请选择其他支付方式哦～')
    }

    isPaying.value = true
    const isHere = presence()
    try {
      const outcome = await withLoading('加载中', () => pay(data, type))
      if (outcome === 'left' || !isHere()) setTimeout(enableAgain, CASHIER_TIMEOUT)
      else if (byOrder) showResult('paid')
      else toastThen('支付成功', () => showResult('paid'), { icon: 'success', duration: 1000 })
    } catch (failure) {
      if (!(failure instanceof PayDeclined)) ignoreApiError(failure)
      if (failure instanceof Outdated || !isHere()) enableAgain()
      else toastThen(`支付失败：${(failure as Error).message}`, () => showResult('failed'), { icon: 'error' })
    }
  }

  /** Reloads the order, which may be paid by now. */
  function enableAgain() {
    isPaying.value = false
    if (isVisible.value) void link.reload()
  }

  return reactive({
    data: computed(() => link.data),
    isBusy: computed(() => isPaying.value || link.status === 'loading'),
    method,
    hasWechat,
    confirm,
  })
}
