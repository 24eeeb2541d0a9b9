import type { Ref } from 'vue'
import { gotNoReply, isRefusal } from '@/core/apiError'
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
  /** Runs once the customer can enter the code. `isConfirmed` is false when no answer came. */
  onSent?: (isConfirmed: boolean) => void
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

  /** False when no answer came. The SMS may have been sent all the same, so the page goes on to its code. */
  async function send(proof: CaptchaProof) {
    const sending = withLoading('发送中', async () => {
      try {
        await fetchSmsCodeWithInvisibleApi({ ...proof, phone: phone() })
      } catch (failure) {
        if (gotNoReply(failure)) return false
        throw failure
      }
      // the waiting time also counts after the customer has left the page
      storage.set(record, phoneClock(), MINUTE)
      return true
    })
    const isConfirmed = await unlessLeft(sending).catch(tellFailure)
    toast(isConfirmed ? '验证码发送成功' : '网络不稳定，若已收到验证码请直接输入')
    if (isConfirmed) start(MINUTE / SECOND)
    return isConfirmed
  }

  async function sendNow(proof: CaptchaProof) {
    const isConfirmed = await send(proof)
    onSent?.(isConfirmed)
  }

  return { seconds, openCaptcha, send, clear: () => storage.remove(record) }
}
