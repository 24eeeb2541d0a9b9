import type { Ref } from 'vue'
import { isRefusal } from '@/core/apiError'
import { unlessLeft } from '@/core/navigation/presence'
import { onPageShow } from '@/core/navigation/stack'
import { toast, withLoading } from '@/core/notices'
import { MINUTE, SECOND, storage } from '@/core/storage'
import { tellFailure } from '@/core/tellFailure'
import { phoneClock } from '@/core/time'
import { useCountdown } from '@/core/useCountdown'
import { type CaptchaProof, fetchSmsCodeWithInvisibleApi } from './api'
import { useCaptcha } from './captcha'

interface Options {
  /** Pages with the same name share the waiting time between two codes. */
  name: string
  phone: () => string
  /** Runs after the captcha. Default: sends the code. */
  onToken?: (proof: CaptchaProof) => unknown
  onSent?: () => void
}

/**
 * For `catch`: clears the field if the code was refused, and throws the error again. Without an answer, the
 * code may still be valid.
 */
export const emptyIfRefused =
  (code: Ref<string>) =>
  (failure: unknown): never => {
    if (isRefusal(failure)) code.value = ''
    throw failure
  }

/** Sends SMS codes after a captcha. `seconds` is the remaining time until the next one. */
export function useSmsCode({ name, phone, onToken, onSent }: Options) {
  const record = `${name}_sms`
  const { seconds, start } = useCountdown()
  const openCaptcha = useCaptcha(phone, onToken ?? sendNow)

  onPageShow(() => {
    const sentAt = storage.get<number>(record)
    start(sentAt ? Math.max(0, sentAt + MINUTE - phoneClock()) / SECOND : 0)
  })

  async function send(proof: CaptchaProof) {
    const sending = withLoading('发送中', async () => {
      await fetchSmsCodeWithInvisibleApi({ ...proof, phone: phone() })
      // the waiting time also counts after the customer has left the page
      storage.set(record, phoneClock(), MINUTE)
    })
    await unlessLeft(sending).catch(tellFailure)
    toast('验证码发送成功')
    start(MINUTE / SECOND)
  }

  async function sendNow(proof: CaptchaProof) {
    await send(proof)
    onSent?.()
  }

  return { seconds, openCaptcha, send, clear: () => storage.remove(record) }
}
