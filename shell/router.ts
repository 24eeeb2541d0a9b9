import './shell.css'
import { settings } from '@/core/settings'
import { shell, type WebView, whenShellIsReady } from '@/core/shell/bridge'
import type { GlobalRouter } from '@/core/shell/contract'
import { appAddress, defineGlobal, globalConfig } from './globalConfig'
import { findView, mayLeave, oncePerTap } from './webViews'

interface Extras {
  /** The address to open. */
  path?: string
  /** An existing web view to show again. */
  routerId?: string
}

/** Opens pages of other hosts in web views over the app. */
const niRouter = {
  /** Ids of the open web views, the top one last. */
  routes: [] as string[],

  open({ path, routerId }: Extras) {
    if (path && findView(path)) return console.log('already open', path)
    const view = path ? shell()!.createWebView(path, path, shell()!.statusBarHeight + 50) : findView(routerId)
    if (!view) return
    view.trustHosts(settings.ownHosts)
    view.addScript('leaveGuard.js')
    shell()!.webView.attach(view)
    view.onTitleChange(() => showTitle())
    this.routes.push(view.id)
    showTitle()
  },

  async back() {
    const view = topView()
    if (!view) return shell()!.webView.close()
    if (!(await mayLeave(view))) return
    if (await view.canGoBack()) return view.back()
    view.close()
    this.routes.pop()
    if (topView()) showTitle()
    else shell()!.webView.close()
  },
}

const topView = (): WebView | undefined => findView(niRouter.routes[niRouter.routes.length - 1])
const showTitle = () => (document.getElementById('header')!.textContent = topView()?.title ?? '')

declare global {
  interface Window {
    niRouter: typeof niRouter
  }
}

const push: GlobalRouter['push'] = (path, options) => niRouter.open({ ...options, path: appAddress(path) })

defineGlobal('niRouter', niRouter)
defineGlobal('globalConfig', globalConfig)
defineGlobal('globalRouter', { push } as GlobalRouter)

document.getElementById('back')!.onclick = oncePerTap(() => void niRouter.back())
whenShellIsReady(() => {
  document.body.style.paddingTop = `${shell()!.statusBarHeight}px`
  shell()!.onBackKey(() => void niRouter.back())
  niRouter.open(shell()!.webView.extras)
})
