import { withTimeout } from 'es-toolkit'
import { ApiError, ignoreApiError } from '@/core/apiError'
import { loadScript } from '@/core/loadScript'
import { monitor } from '@/core/monitor'
import { unlessLeft } from '@/core/navigation/presence'
import { isOnScreen, onPageShow, usePage } from '@/core/navigation/stack'
import { toast, withLoading } from '@/core/notices'
import { SECOND } from '@/core/storage'
import { settings } from '@/core/settings'
import { useExclusive } from '@/core/useExclusive'
import { type CaptchaProof, fetchCaptchaTokenApi, type SolvedCaptcha } from './api'

/** A challenge of the captcha service, invisible until it is opened. */
interface Captcha {
  onReady(run: () => void): Captcha
  onSuccess(run: () => void): Captcha
  onError(run: (failure: unknown) => void): Captcha
  showCaptcha(): void
  /** For the back end. Undefined until the challenge is solved. */
  getValidate():
    { lot_number: string; captcha_output: string; pass_token: string; gen_time: string } | null | undefined
}

declare global {
  interface Window {
    initGeetest4?: (
      options: { captchaId: string; product: 'bind'; protocol: string },
      ready: (captcha: Captcha) => void,
    ) => void
  }
}

/** By default, the captcha uses the page's protocol, which is "file:" in the shell. */
const PROTOCOL = 'https://'

/** Resolves when the challenge can be shown. */
const readyCaptcha = () =>
  new Promise<Captcha>((resolve, reject) =>
    window.initGeetest4!({ captchaId: settings.captchaId, product: 'bind', protocol: PROTOCOL }, captcha =>
      captcha
        .onReady(() => resolve(captcha))
        .onError(failure => {
          monitor.error(`captcha: ${JSON.stringify(failure)}`)
          reject(new Error('captcha'))
        }),
    ),
  )

async function createCaptcha(onSolved: (solved: SolvedCaptcha) => void): Promise<Captcha> {
  await loadScript(settings.captchaScript)
  const captcha = await withTimeout(readyCaptcha, 10 * SECOND)
  return captcha.onSuccess(() => {
    const result = captcha.getValidate()
    if (!result) return toast('请完成验证')
    onSolved({
      lotNumber: result.lot_number,
      captchaOutput: result.captcha_output,
      passToken: result.pass_token,
      genTime: result.gen_time,
    })
  })
}

/**
 * Returns a function that opens a challenge. `onProof` gets the proof, which is valid for one SMS or login.
 */
export function useCaptcha(phone: () => string, onProof: (proof: CaptchaProof) => unknown) {
  const page = usePage()
  let prepared: Promise<Captcha | undefined>

  const { running, run: exchange } = useExclusive(async (solved: SolvedCaptcha) => {
    try {
      const exchanged = () => fetchCaptchaTokenApi({ ...solved, phone: phone() })
      await onProof(await unlessLeft(withLoading('加载中', exchanged)))
    } catch (failure) {
      ignoreApiError(failure)
    }
  })
  // the challenge stays open when its page is left, so ignore its result then
  const create = () => createCaptcha(solved => void (isOnScreen(page) && exchange(solved)))

  onPageShow(() => {
    prepared = create().catch(() => undefined)
  })

  return async function openCaptcha() {
    if (running.value) return
    try {
      const captcha = await withLoading('加载中', async () => (await prepared) ?? (await create()))
      if (isOnScreen(page)) captcha.showCaptcha()
    } catch {
      toast(new ApiError().message)
    }
  }
}
