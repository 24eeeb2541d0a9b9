import { decode } from '../decode'
import { MINUTE, storage } from '../storage'

/** Storage key that marks a pending WeChat sign-in. */
const PENDING_SIGN_IN = 'leftForWechat'

/** Call it before leaving for WeChat's sign-in. */
export const expectWechatReturn = () => storage.set(PENDING_SIGN_IN, { query: location.search }, 10 * MINUTE)

/**
 * After WeChat's sign-in, the address has a token as its whole query. Saves it for the login and restores the
 * previous page. Without a pending sign-in, the token is ignored, because a shared link would log others in
 * as its sender.
 */
export function finishWechatReturn() {
  const [, token] = location.search.match(/^\?temp_token=(.*)$/) ?? []
  const pending = storage.get<{ query?: string }>(PENDING_SIGN_IN)
  if (!token || !pending) return
  storage.remove(PENDING_SIGN_IN)
  storage.set('temp_token', token, 9 * MINUTE)
  const route = storage.get<string>('retureHash') ?? ''
  storage.remove('retureHash')
  history.replaceState(null, '', location.pathname + (pending.query ?? '') + decode(route))
}
