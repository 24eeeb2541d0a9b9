import { inAlipay, inWechatMiniProgram } from '@/core/host'
import { openInHost } from '@/core/miniProgramHost'
import { runAction } from './links'
import type { Action } from './records'

const HOST_TABS = [
  '/pages/index/index',
  '/pages/allProduct/index',
  '/pages/order/index',
  '/pages/profile/index',
]

/** Runs the action of a campaign's card. Without a type, it shows a picture. */
export function runSampleAction(action: Action | undefined, showPicture: (url: string) => void) {
  if (!action) return
  const { type, content } = action
  if (type === 'jump_wechat_live') return runAction(action)
  if (!content) return
  if (type === 'jump_h5') runAction(action)
  if (!type || type === 'popup_image') showPicture(content)
  if (type === 'jump_app_page' && (inWechatMiniProgram || inAlipay))
    void openInHost(content, HOST_TABS.includes(content))
}
