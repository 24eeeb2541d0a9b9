import { shell, type WebView } from '@/core/shell/bridge'
import { callIn } from '@/core/shell/contract'

export const findView = (id: string | undefined) =>
  shell()
    ?.webViews()
    .find(view => view.id === id)

/** The one that shows the app. */
export const rootView = () => findView('root')!

/** So long a page may keep the customer without an answer, in ms: it may be asking them something. */
const PATIENCE = 10_000

/** Asks a web view's page whether the customer may leave. They may when it is foreign or stays silent. */
export const mayLeave = (view: WebView) =>
  new Promise<boolean>(resolve => {
    // a question that is still open gives way to this one
    window.resolveBeforeUnload?.(false)
    window.resolveBeforeUnload = resolve
    setTimeout(resolve, PATIENCE, true)
    callIn(view, 'askBeforeUnload', shell()!.webView.id)!.catch(() => resolve(true))
  })

const DOUBLE_TAP = 300

/** For a back arrow: the second half of a double tap takes no step of its own. */
export function oncePerTap(run: () => void) {
  let last = -Infinity
  return () => {
    const now = performance.now()
    if (now - last < DOUBLE_TAP) return
    last = now
    run()
  }
}
