import { openAddress } from '@/core/address'
import { linkedAddress } from '@/core/decode'
import { appRouter } from '@/core/navigation/appRouter'
import { toast } from '@/core/notices'
import { storage } from '@/core/storage'
import type { Action } from './records'

/** For targets that only a mini program can open. */
export const refuse = () => toast('当前环境不支持跳转')

/** Opens a configured link: products and packages in the app, others outside. */
export function openLink(link: string) {
  for (const name of ['prodDetail', 'packageDetail'] as const) {
    const [, rest] = link.split(`#/${name}/`)
    if (rest === undefined) continue
    const [brand, showPid, pickPid, storeId] = rest.split('?')[0].split('/')
    return appRouter.push(name, { brand, showPid, pickPid, storeId })
  }
  return openOutside(link)
}

/**
 * Use this for every outside address. The `webview` route decides which data are passed on, and ignores links to mini
 * programs.
 */
export function openOutside(url: string) {
  const address = linkedAddress(url)
  return address.includes('wxUrlScheme') ? openAddress(address) : appRouter.push('webview', { url })
}

/** Opens the all-products tab at a brand line. */
export function openBrandTab(mark: string) {
  storage.set('allProdsBrandMark', mark)
  return appRouter.push('allProdList')
}

/**
 * Runs the configured action of a banner, pop-up or button, which can lack a target. With `appPages: false`, page paths
 * belong to a mini program, which cannot be opened from here.
 */
export function runAction(action: Action | undefined, { appPages = true } = {}) {
  const content = action?.content ?? ''
  switch (action?.type) {
    case 'jump_h5':
      return void (content && openLink(content))
    case 'jump_app_page':
      return appPages ? void (content && appRouter.open(content)) : refuse()
    case 'jump_outside_app_page':
      return appPages ? undefined : refuse()
    case 'jump_wechat_live':
      return refuse()
    case 'popup_toast_content':
      if (!appPages && content) toast(content)
  }
}
