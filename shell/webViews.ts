import { shell, type WebView } from '@/core/shell/bridge'
import { callIn } from '@/core/shell/contract'

export const findView = (id: string | undefined) =>
  shell()
    ?.webViews()
    .find(view => view.id === id)

/** The web view with the app. */
export const rootView = () => findView('root')!

/** How long to wait for a page's answer, in ms. The page may have to ask the customer. */
const TIMEOUT = 10_000

/** Asks a page whether it can be left. Yes if it belongs to another host or does not answer. */
export const mayLeave = (view: WebView) =>
  new Promise<boolean>(resolve => {
    // a new question cancels an open one
    window.resolveBeforeUnload?.(false)
    window.resolveBeforeUnload = resolve
    setTimeout(resolve, TIMEOUT, true)
    callIn(view, 'askBeforeUnload', shell()!.webView.id)!.catch(() => resolve(true))
  })

const DOUBLE_TAP = 300

/** Ignores the second tap of a double tap on the back arrow. */
export function oncePerTap(run: () => void) {
  let last = -Infinity
  return () => {
    const now = performance.now()
    if (now - last < DOUBLE_TAP) return
    last = now
    run()
  }
}
