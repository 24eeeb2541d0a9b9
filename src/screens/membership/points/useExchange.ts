import { computed, ref } from 'vue'
import { ignoreApiError, isRefusal } from '@/core/apiError'
import { REWARD_SOLD_OUT } from '@/core/failureCodes'
import { loadAnew } from '@/core/loadAnew'
import { appRouter } from '@/core/navigation/appRouter'
import { presence } from '@/core/navigation/presence'
import { onPageShow } from '@/core/navigation/stack'
import { usePageTimers } from '@/core/navigation/usePageTimers'
import { confirm, toastThen } from '@/core/notices'
import { settings } from '@/core/settings'
import { shell } from '@/core/shell/bridge'
import { MINUTE, SECOND } from '@/core/storage'
import { beijingMoment, now } from '@/core/time'
import { untilKnown } from '@/core/untilKnown'
import { useLoad } from '@/core/useLoad'
import { useAuth } from '@/studio/login/store'
import { useUser } from '@/studio/user/store'
import { fetchWelfareDetail, getExchangedList, getWelfare } from '@/studio/welfare/api'
import { exchangeButton, type RewardRequest } from '@/studio/welfare/buttons'
import { exchangeProof } from '@/studio/welfare/proof'
import { subscribeRestock } from '@/studio/welfare/restock'
import { EXCHANGE_REFUSALS } from './texts'

/** In ms. The time of an exchange can lack seconds, and the back end's clock can differ a little. */
const TOLERANCE = MINUTE + 10 * SECOND

/** A reward, and its exchange or the subscription for new stock. */
export function useExchange(id: number) {
  const user = useUser()
  const auth = useAuth()
  const timers = usePageTimers()
  const reward = useLoad(() => fetchWelfareDetail(id), { overlay: '加载中，请等待～', immediate: false })
  const sending = ref<RewardRequest>()
  const succeeded = ref<RewardRequest>()

  onPageShow(() => {
    succeeded.value = undefined
    auth.getUserInfo().catch(ignoreApiError)
    void reward.reload()
  })

  async function exchange() {
    const isHere = presence()
    const startedAt = now()
    const hasArrived = async () => {
      const { list } = await getExchangedList({ status: 'unused', page: 1, pageSize: 50 })
      return list.some(
        ({ welfareId, exchangeTime }) =>
          welfareId === id && beijingMoment(exchangeTime) > startedAt - TOLERANCE,
      )
    }
    try {
      const token = exchangeProof(settings.exchangeProofKey, now(), user.base.id!)
      await untilKnown('points', () => getWelfare({ welfareId: id, token }), hasArrived)
    } catch (failure) {
      if (!isRefusal(failure)) throw failure
      // the points can have been spent on another phone
      void loadAnew(auth.getUserInfo)
      timers.timeout(() => void explain(Number(failure.code)), 500)
      return false
    }
    void loadAnew(auth.getUserInfo)
    if (isHere()) toastThen('恭喜您，已成功兑换此福利', () => void appRouter.push('memberExchanged'))
    return true
  }

  async function explain(code: number) {
    const content = EXCHANGE_REFUSALS[code]
    if (!content) return
    const isHere = presence()
    if (code === REWARD_SOLD_OUT) await reward.reload()
    if (!isHere()) return
    const answer = await confirm({ content, confirmText: '确定', cancelText: '看看其他' })
    if (answer === false) void appRouter.push('memberIntegral')
  }

  const button = computed(() =>
    exchangeButton({
      reward: reward.status === 'done' ? reward.data : undefined,
      points: user.member.totalIntegral ?? 0,
      inShell: !!shell(),
      sending: sending.value,
      succeeded: succeeded.value,
    }),
  )

  async function send(request: RewardRequest) {
    if (button.value.request !== request) return
    sending.value = request
    try {
      if (await (request === 'exchange' ? exchange() : subscribeRestock(id))) succeeded.value = request
    } finally {
      sending.value = undefined
    }
  }

  return { reward, button, send }
}
