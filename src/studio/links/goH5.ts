import { addressOf, type Params, routeNamed } from '@/core/navigation/table'
import { settings } from '@/core/settings'
import { openOutside } from './links'

/**
 * Opens a page of the app on the web site. Only parameters in the path are passed on.
 * Not used by a page yet.
 */
export function goH5(name: string, params: Params = {}) {
  const route = routeNamed(name)
  if (!route) return console.warn('路由不存在')
  const [path] = addressOf(name, { ...route.defaultParams, ...params }).split('?')
  void openOutside(`${settings.mobileSite}#${path}`)
}
