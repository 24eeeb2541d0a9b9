import { shell, type WebView } from '@/core/shell/bridge'

export const findView = (id: string | undefined) =>
  shell()
    ?.webViews()
    .find(view => view.id === id)

/** The one that shows the app. */
export const rootView = () => findView('root')!

/** Asks a web view's page whether the customer may leave. One that is foreign or cannot answer holds nobody. */
export const mayLeave = (view: WebView) =>
  view.run<boolean>('new Promise(enableAlertBeforeUnload)').catch(() => true)
