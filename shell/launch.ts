import './shell.css'
import { shell, whenShellIsReady } from '@/core/shell/bridge'
import { defineGlobal, globalConfig } from './globalConfig'
import { globalRouter } from './globalRouter'
import { pressBackKey } from './titleBar'

// The first page of the package. It stays open below the web view with the app.
defineGlobal('globalConfig', globalConfig)
defineGlobal('globalRouter', globalRouter)

whenShellIsReady(() => {
  const native = shell()!
  const [start] = globalConfig.tabBar
  const root = native.createWebView('root', start.offlinePath, native.statusBarHeight)
  root.addScript('location.js')
  root.addScript('leaveGuard.js')
  // web addresses open in another web view, see location.ts
  root.refuseWebAddresses(address => native.toast(`无法跳转${address}`))
  native.webView.attach(root)
  native.onBackKey(pressBackKey)
})
