import { decode } from '../decode'
import { MINUTE, storage } from '../storage'

/** Says that this browser has left for WeChat's sign-in. */
const HAS_LEFT = 'leftForWechat'

/** To be called before the app leaves for WeChat's sign-in. */
export const expectWechatReturn = () => storage.set(HAS_LEFT, true, 10 * MINUTE)

/**
 * WeChat's sign-in comes back with a token as the whole query. It is kept for the login, and the customer is
 * where they were before. In a link that somebody has sent, the same token would log in as the sender.
 */
export function finishWechatReturn() {
  const [, token] = location.search.match(/^\?temp_token=(.*)$/) ?? []
  if (!token || !storage.get(HAS_LEFT)) return
  storage.remove(HAS_LEFT)
  storage.set('temp_token', token, 9 * MINUTE)
  const route = storage.get<string>('retureHash') ?? ''
  storage.remove('retureHash')
  history.replaceState(null, '', location.pathname + decode(route))
}
