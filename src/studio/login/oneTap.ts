import { withTimeout } from 'es-toolkit'
import { consentGiven } from '@/core/consent'
import { loadScript } from '@/core/loadScript'
import { onPageShow } from '@/core/navigation/stack'
import { getNetworkType } from '@/core/network'
import { withLoading } from '@/core/notices'
import { settings } from '@/core/settings'
import { SECOND } from '@/core/storage'

/** The carriers' kit: it asks the mobile network whether a number is that of this phone. */
interface OneTap {
  onGatewaySuccess(run: (result: { process_id: string; accesscode: string }) => void): OneTap
  onGatewayFail(run: () => void): OneTap
  gateway(number: { phone: string }): void
}

declare global {
  interface Window {
    OnePass?: new (options: { app_id: string; timeout: number; pre_init: boolean }) => OneTap
  }
}

/** What the back end needs to check the carrier's word. */
export interface CarrierProof {
  processId: string
  accessCode: string
}

const onWifi = () => getNetworkType() === 'wifi'

async function prepare() {
  await consentGiven
  if (!window.OnePass && settings.oneTapScript) await loadScript(settings.oneTapScript)
  return (
    window.OnePass && new window.OnePass({ app_id: settings.oneTapId, timeout: 3000, pre_init: !onWifi() })
  )
}

/** Gives a function that asks the carrier. It answers nothing when the carrier says no or cannot be asked. */
export function useOneTap() {
  let prepared: Promise<OneTap | undefined>
  onPageShow(() => {
    prepared = prepare().catch(() => undefined)
  })

  return async function askCarrier(phone: string): Promise<CarrierProof | undefined> {
    const kit = onWifi() ? undefined : await prepared
    if (!kit) return undefined
    const answer = () =>
      new Promise<CarrierProof | undefined>(resolve => {
        kit
          .onGatewaySuccess(result =>
            resolve({ processId: result.process_id, accessCode: result.accesscode }),
          )
          .onGatewayFail(() => resolve(undefined))
          .gateway({ phone })
      })
    return withLoading('登录中...', () => withTimeout(answer, 10 * SECOND)).catch(() => undefined)
  }
}
