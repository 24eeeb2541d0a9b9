import { useEventListener } from '@vueuse/core'
import { copyText } from '../copyText'
import { toast } from '../notices'
import { shell, type ShareCard } from './bridge'

/** 'copied': the link was copied, and the customer has read so. */
type ShareEnding = 'shared' | 'copied' | 'cancelled' | 'failed' | 'unanswered'

const absolute = (address: string) => new URL(address, location.href).href

/** Shares with the shell, else with the browser, else copies the link. */
export async function share({ picture, ...rest }: ShareCard): Promise<ShareEnding> {
  const card = { ...rest, picture: picture && absolute(picture), webAddress: absolute(rest.webAddress) }
  const bridge = shell()
  try {
    if (bridge)
      return await Promise.race([bridge.share(card).then(() => 'shared' as const), backUnanswered()])
    if (navigator.share)
      await navigator.share({ title: card.title, text: card.content, url: card.webAddress })
    else return await copyLink(card.webAddress)
    return 'shared'
  } catch (failure) {
    return (failure as Error | undefined)?.name === 'AbortError' ? 'cancelled' : 'failed'
  }
}

/** The time in ms in which an answer arrives after the customer is back. */
const ANSWER_TIME = 1000

/** Who stays in WeChat after sharing comes back without an answer. */
const backUnanswered = () =>
  new Promise<'unanswered'>(resolve => {
    let timer: ReturnType<typeof setTimeout> | undefined
    const stop = useEventListener(document, ['visibilitychange', 'resume'], () => {
      clearTimeout(timer)
      // hidden again: WeChat has only opened now
      if (document.visibilityState === 'hidden') return
      timer = setTimeout(() => {
        stop()
        resolve('unanswered')
      }, ANSWER_TIME)
    })
  })

export async function copyLink(address: string): Promise<ShareEnding> {
  if (!(await copyText(address))) return 'failed'
  toast('链接已复制')
  return 'copied'
}

/** Shows the default message after sharing. */
export function showResult(ending: ShareEnding) {
  if (ending === 'shared') toast('分享成功了哦～')
  if (ending === 'failed') toast('分享失败了哦～')
}
