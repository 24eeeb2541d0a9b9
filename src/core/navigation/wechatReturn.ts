import { decode } from '../address'
import { MINUTE, storage } from '../storage'

/**
 * WeChat's sign-in comes back with a token as the whole query. It is kept for the login, and the customer is
 * where they were before.
 */
export function finishWechatReturn() {
  const [, token] = location.search.match(/^\?temp_token=(.*)$/) ?? []
  if (!token) return
  storage.set('temp_token', token, 9 * MINUTE)
  const route = storage.get<string>('retureHash') ?? ''
  storage.remove('retureHash')
  history.replaceState(null, '', location.pathname + decode(route))
}
