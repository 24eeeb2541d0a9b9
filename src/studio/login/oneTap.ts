import { withTimeout } from 'es-toolkit'
import { consentGiven } from '@/core/consent'
import { loadScript } from '@/core/loadScript'
import { onPageShow } from '@/core/navigation/stack'
import { getNetworkType } from '@/core/network'
import { withLoading } from '@/core/notices'
import { settings } from '@/core/settings'
import { SECOND } from '@/core/storage'

/** The mobile carriers' SDK. It confirms that a number belongs to this phone. */
interface OneTap {
  onGatewaySuccess(run: (result: { process_id: string; accesscode: string }) => void): OneTap
  onGatewayFail(run: () => void): OneTap
  gateway(number: { phone: string }): void
}

declare global {
  interface Window {
    /** The SDK's own name. */
    GOP?: new (options: { app_id: string; timeout: number; pre_init: boolean }) => OneTap
  }
}

/** For the back end, which checks it with the carrier. */
export interface CarrierProof {
  processId: string
  accessCode: string
}

const onWifi = () => getNetworkType() === 'wifi'

async function prepare() {
  await consentGiven
  if (!window.GOP && settings.oneTapScript) await loadScript(settings.oneTapScript)
  return window.GOP && new window.GOP({ app_id: settings.oneTapId, timeout: 3000, pre_init: !onWifi() })
}

/**
 * Returns a function that asks the carrier. It gives undefined when the carrier does not confirm or answer.
 */
export function useOneTap() {
  let prepared: Promise<OneTap | undefined>
  onPageShow(() => {
    prepared = prepare().catch(() => undefined)
  })

  return async function askCarrier(phone: string): Promise<CarrierProof | undefined> {
    if (onWifi()) return undefined
    const answer = async () => {
      const sdk = await prepared
      return new Promise<CarrierProof | undefined>(resolve => {
        if (!sdk) return resolve(undefined)
        sdk
          .onGatewaySuccess(result =>
            resolve({ processId: result.process_id, accessCode: result.accesscode }),
          )
          .onGatewayFail(() => resolve(undefined))
          .gateway({ phone })
      })
    }
    return withLoading('登录中...', () => withTimeout(answer, 10 * SECOND)).catch(() => undefined)
  }
}
