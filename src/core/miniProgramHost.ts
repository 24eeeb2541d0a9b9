import { inAlipay, inDouyin, inWechat, inWechatMiniProgram, inXiaohongshu } from './host'
import { loadScript } from './loadScript'
import { monitor } from './monitor'
import { confirm } from './notices'
import { reportError } from './reportError'

/** Functions of the mini program that shows the app in its web view. */
interface HostBridge {
  navigateBack(): void
  navigateTo(target: { url: string; fail(): void }): void
  switchTab(target: { url: string; fail(): void }): void
}

/** Functions of WeChat's script for pages in its browser. */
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

/** Goes back in the hosting mini program. Does nothing in a browser. */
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
  // without the query, which can contain a login token
  monitor.error(`navigate_fail ${url.split('?')[0]}`)
  void confirm({ content: '小程序跳转失败，请重启小程序再试', confirmText: '我知道了', showCancel: false })
}

/** Resolves when the host's scripts are loaded or have failed. */
export const whenHostIsReady = () => scriptsLoaded

/** Loads the scripts of the surrounding app in order, since they depend on each other. */
export function loadHostScripts(scripts: Record<'wechat' | 'alipay' | 'douyin' | 'xiaohongshu', string[]>) {
  const wanted = [
    ...(inWechat || inWechatMiniProgram ? scripts.wechat : []),
    ...(inXiaohongshu ? scripts.xiaohongshu : []),
    ...(/aliapp/i.test(navigator.userAgent) ? scripts.alipay : []),
    ...(inDouyin ? scripts.douyin : []),
  ]
  for (const src of wanted) scriptsLoaded = scriptsLoaded.then(() => loadScript(src)).catch(reportError)
}
