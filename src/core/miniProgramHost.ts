import { inAlipay, inDouyin, inWechat, inWechatMiniProgram, inXiaohongshu } from './host'
import { loadScript } from './loadScript'
import { monitor } from './monitor'
import { confirm } from './notices'
import { reportError } from './reportError'

/** What the mini program that shows the app in its web view can do for it. */
interface HostBridge {
  navigateBack(): void
  navigateTo(target: { url: string; fail(): void }): void
  switchTab(target: { url: string; fail(): void }): void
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
  const target = { url, fail: () => onNavigateFail(url) }
  if (isTab) host()?.switchTab?.(target)
  else host()?.navigateTo?.(target)
}

function onNavigateFail(url: string) {
  // the query may hold a login token
  monitor.error(`navigate_fail ${url.split('?')[0]}`)
  void confirm({ content: '小程序跳转失败，请重启小程序再试', confirmText: '我知道了', showCancel: false })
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
