import { reactive, ref } from 'vue'
import { ApiError } from '@/core/apiError'
import { PHONE_IS_REGISTERED } from '@/core/failureCodes'
import { appRouter } from '@/core/navigation/appRouter'
import { unlessLeft } from '@/core/navigation/presence'
import { withLoading } from '@/core/notices'
import { useExclusive } from '@/core/useExclusive'
import { checkNewPhone, phoneState } from '@/studio/phoneChange/api'
import type { PhoneState } from '@/studio/phoneChange/records'
import { useUser } from '@/studio/user/store'

/** Asks the back end whether a number can be changed. `PhoneGateDialogs` shows the reason if not. */
export function usePhoneGate() {
  const dialog = ref<'openOrder' | 'changedLately' | 'registered'>()
  const nextChangeTime = ref('')

  /** Opens the dialog for the first obstacle. False when there is none. */
  function explain(state: PhoneState) {
    nextChangeTime.value = state.nextChangePhoneTime ?? ''
    if (state.hasUncompletedOrder) dialog.value = 'openOrder'
    else if (state.hasChangePhoneInTimeLimit) dialog.value = 'changedLately'
    return state.hasUncompletedOrder || state.hasChangePhoneInTimeLimit
  }

  const { run: checkCanRebind } = useExclusive(async () => {
    // the number can have been changed on another phone
    const load = async () => phoneState((await useUser().getUserInfo()).phone ?? '')
    const state = await unlessLeft(withLoading('', load))
    if (state.canNextAction) await appRouter.push('rebindPhone')
    else explain(state)
  })

  const canAppeal = async (oldPhone: string) =>
    !explain(await unlessLeft(withLoading('', () => phoneState(oldPhone))))

  async function isFree(newPhone: string) {
    try {
      await unlessLeft(withLoading('', () => checkNewPhone(newPhone)))
      return true
    } catch (failure) {
      if (!(failure instanceof ApiError && String(failure.code) === PHONE_IS_REGISTERED)) throw failure
      dialog.value = 'registered'
      return false
    }
  }

  const close = () => (dialog.value = undefined)
  return reactive({ dialog, nextChangeTime, close, checkCanRebind, canAppeal, isFree })
}
