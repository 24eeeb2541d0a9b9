import { inAlipay, inDouyin, inWechat, inWechatMiniProgram, inXiaohongshu } from './host'
import { loadScript } from './loadScript'
import { reportError } from './reportError'

/** What the mini program that shows the app in its web view can do for it. */
interface HostBridge {
  navigateBack(): void
  navigateTo(target: { url: string }): void
  switchTab(target: { url: string }): void
}

/** What WeChat's script offers to every page in its browser. */
interface WechatBridge {
  config(signed: object): void
  ready(run: () => void): void
  error(run: () => void): void
}

declare global {
  interface Window {
    wx?: Partial<HostBridge & WechatBridge> & { miniProgram?: HostBridge }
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

let scriptsLoaded = Promise.resolve()

/** Goes back in the hosting mini program; in a plain browser there is none. */
export async function handleWebviewBack() {
  await scriptsLoaded
  host()?.navigateBack?.()
}

/** Opens the same page in the hosting mini program. */
export async function openInHost(url: string, isTab: boolean) {
  await scriptsLoaded
  if (isTab) host()?.switchTab?.({ url })
  else host()?.navigateTo?.({ url })
}

/** Settles when the host's scripts have run, or have failed to come. */
export const whenHostIsReady = () => scriptsLoaded

/** The hosts' own scripts, by the user agent that asks for them. Each builds on the one before it. */
export function loadHostScripts(scripts: Record<'wechat' | 'alipay' | 'douyin' | 'xiaohongshu', string[]>) {
  const wanted = [
    ...(inWechat || inWechatMiniProgram ? scripts.wechat : []),
    ...(inXiaohongshu ? scripts.xiaohongshu : []),
    ...(/aliapp/i.test(navigator.userAgent) ? scripts.alipay : []),
    ...(inDouyin ? scripts.douyin : []),
  ]
  for (const src of wanted) scriptsLoaded = scriptsLoaded.then(() => loadScript(src)).catch(reportError)
}
