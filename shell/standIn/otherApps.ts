import { settings } from '@/core/settings'
import { add, webViews } from './webView'

// Replaces WeChat and Alipay by a cashier over the whole screen.

let cashier: HTMLElement | undefined

export function openCashier(address: string) {
  cashier?.remove()
  cashier = add('div', 'view other-app', document.getElementById('screen')!)
  Object.assign(add('iframe', '', cashier), { title: 'cashier', src: address })
}

export function openWechat(appPath: string) {
  const [path, query = ''] = appPath.split('?')
  openCashier(`${settings.urlSchemePage}?${new URLSearchParams({ path, query })}`)
}

/** Returns false if no cashier is open. */
export function closeCashier() {
  if (!cashier) return false
  cashier.remove()
  cashier = undefined
  void webViews.find(({ id }) => id === 'root')?.run('document.dispatchEvent(new Event("resume"))')
  return true
}

addEventListener('message', ({ data }) => data === 'cashier closed' && closeCashier())
