import { shell } from '@/core/shell/bridge'
import { callIn, type LeaveGuard } from '@/core/shell/contract'
import { findView } from './webViews'

// Runs in each page that is shown below a back arrow.

const allowLeaving: LeaveGuard = answer => answer(true)
let guard = window.enableAlertBeforeUnload ?? allowLeaving

Object.defineProperty(window, 'enableAlertBeforeUnload', {
  get: () => guard,
  set(given: unknown) {
    if (typeof given !== 'function') throw new Error('enableAlertBeforeUnload must be a function')
    guard = given as LeaveGuard
  },
})
Object.defineProperty(window, 'disableAlertBeforeUnload', { value: () => void (guard = allowLeaving) })
window.askBeforeUnload = askingView =>
  guard(mayLeave => void callIn(findView(askingView), 'resolveBeforeUnload', mayLeave))

const native = shell()!
const isOffline = () => ['none', 'unknown'].includes(native.networkType)

// reload a page that was opened offline when the network is back
if (isOffline()) {
  const stop = native.onNetworkChange(() => {
    stop()
    if (!isOffline()) native.webView.reload()
  })
}
