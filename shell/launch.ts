import './shell.css'
import { shell, whenShellIsReady } from '@/core/shell/bridge'
import { globalConfig, offer } from './globalConfig'
import { globalRouter } from './globalRouter'
import { pressBackKey } from './titleBar'

// The first page of the app. It lives as long as the app does, below the web view that shows it.
offer('globalConfig', globalConfig)
offer('globalRouter', globalRouter)

whenShellIsReady(() => {
  const native = shell()!
  const [start] = globalConfig.tabBar
  const root = native.createWebView('root', start.offlinePath, native.statusBarHeight)
  root.addScript('location.js')
  root.addScript('leaveGuard.js')
  // what lies outside opens over the app, through `$location`
  root.refuseWebAddresses(address => native.toast(`无法跳转${address}`))
  native.webView.attach(root)
  native.onBackKey(pressBackKey)
})
