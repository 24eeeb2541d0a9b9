import { addressOf, type Params, routeNamed } from '@/core/navigation/table'
import { settings } from '@/core/settings'
import { openOutside } from './links'

/** Parameters that these pages need on the web site. */
const DEFAULTS: Record<string, Params | undefined> = {
  clothesPreview: { pageFrom: 0 },
  birthGift: { type: 'birth' },
}

/**
 * Opens a page of the app on the web site. Only parameters in the path are passed on.
 * @unused
 */
export function goH5(name: string, params: Params = {}) {
  if (!routeNamed(name)) return console.warn('路由不存在')
  const [path] = addressOf(name, { ...DEFAULTS[name], ...params }).split('?')
  void openOutside(`${settings.mobileSite}#${path}`)
}
