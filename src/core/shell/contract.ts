import { type DialogTexts, shell, type WebView } from './bridge'

// The app and the shell's pages live in web views of their own. One reaches another by running a script
// there, and these are the globals that such a script finds.

/** A page of the tab bar, which has no title bar above it. */
export interface TabEntry {
  pagePath: string
  text: string
  /** The file of the app that shows it. */
  offlinePath: string
  name: string
  aliasPath: string
}

export interface GlobalConfig {
  /** Every address of the app begins so. */
  readonly rootPath: string
  readonly tabBar: readonly TabEntry[]
  readonly pages: readonly { path: string }[]
}

export interface HeaderIcon {
  id: string
  image: string
  position?: { top: string; right: string; width: string; height: string }
}

/** What the launch page does for the others. */
export interface GlobalRouter {
  /** The answer goes to `resolveCheckPermission`. */
  checkPermission(feature: string, texts: DialogTexts): void
  /** Says that a permission is off, and leads to the phone's settings. */
  showPermissionDialog(texts: DialogTexts): void
  /** Follows the app to a page: a tab page has no title bar, every other one has. */
  setHeader(path: string): void
  hideHeader(): void
  /** A tap on the icon goes to `onAppMessage`. */
  setHeaderIcon(icon: HeaderIcon): void
  removeHeaderIcon(ids: string | string[]): void
  clickHeaderIcon(id: string): void
  /** Opens an address over the app, in web views of its own. */
  push(path: string, options?: object): void
  /** Opens a page of the app, over the one that shows. */
  navigate(path: string): void
  /** Opens a page of the app with nothing but `backPath` below it. */
  replaceAll(path: string, backPath?: string): void
}

/** Is told by its answer whether the customer may leave the page. */
export type LeaveGuard = (answer: (mayLeave: boolean) => void) => void

declare global {
  interface Window {
    globalConfig: GlobalConfig
    globalRouter: GlobalRouter
    /** The app's address. Whoever writes a web address into its `href` opens that over the app. */
    $location?: Location
    enableAlertBeforeUnload?: LeaveGuard
    disableAlertBeforeUnload: () => void
    /** Runs this page's guard, and gives the answer to the web view that asks. */
    askBeforeUnload: (askingView: string) => void
    resolveBeforeUnload?: (mayLeave: boolean) => void
    /** The app's own navigation, as far as the shell needs it. */
    appRouter: {
      push: (to: { path: string }) => void
      /** Opens a page with nothing below it, and `next` over that one. */
      replaceAll: (to: { path: string; next?: string }) => void
    }
    resolveCheckPermission?: (granted: boolean) => void
    /** Is told which icon of the title bar was tapped. */
    onAppMessage?: (iconId: string) => void
    /** The version of the app's package that is installed. */
    _versionPatch?: string
  }
}

/** Clients that a link may open, beside the web. */
export const CLIENT_LINKS = ['alipays:', 'weixin:', 'tel:']

/** Calls a function in another web view. Its values travel as JSON text, which nothing in them can end. */
export const callIn = <T>(view: WebView | undefined, name: string, ...values: unknown[]) =>
  view?.run<T>(`${name}(${values.map(value => JSON.stringify(value)).join()})`)

export const callLaunchPage = <Name extends keyof GlobalRouter>(
  name: Name,
  ...values: Parameters<GlobalRouter[Name]>
) => callIn(shell()?.launchView, `globalRouter.${name}`, ...values)
