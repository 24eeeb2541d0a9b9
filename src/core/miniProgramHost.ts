import { inAlipay, inDouyin, inWechatMiniProgram, inXiaohongshu } from './host'

/** What the mini program that shows the app in its web view can do for it. */
interface HostBridge {
  navigateBack(): void
  navigateTo(target: { url: string }): void
  switchTab(target: { url: string }): void
}

declare global {
  interface Window {
    wx?: Partial<HostBridge> & { miniProgram?: HostBridge }
    my?: HostBridge
    tt?: { miniProgram: HostBridge }
    xhs?: { miniProgram: HostBridge }
  }
}

function host(): Partial<HostBridge> | undefined {
  if (inWechatMiniProgram) return window.wx?.miniProgram ?? window.wx
  if (inAlipay) return window.my
  if (inDouyin) return window.tt?.miniProgram
  if (inXiaohongshu) return window.xhs?.miniProgram
}

/** Goes back in the hosting mini program; in a plain browser there is none. */
export const handleWebviewBack = () => host()?.navigateBack?.()

/** Opens the same page in the hosting mini program. */
export function openInHost(url: string, isTab: boolean) {
  if (isTab) host()?.switchTab?.({ url })
  else host()?.navigateTo?.({ url })
}

/** The hosts' own scripts, by the user agent that asks for them. Their addresses are settings. */
export function loadHostScripts(scripts: Record<'alipay' | 'douyin' | 'xiaohongshu', string[]>) {
  const wanted = [
    ...(inXiaohongshu ? scripts.xiaohongshu : []),
    ...(/aliapp/i.test(navigator.userAgent) ? scripts.alipay : []),
    ...(inDouyin ? scripts.douyin : []),
  ]
  for (const src of wanted) document.head.append(Object.assign(document.createElement('script'), { src }))
}
