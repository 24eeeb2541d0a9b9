import { type DialogTexts, shell, type WebView } from './bridge'

// The app and the pages of the package run in separate web views. They communicate by running scripts in each
// other, which use these globals.

/** A page of the tab bar, which has no title bar. */
interface TabEntry {
  pagePath: string
  text: string
  /** The file that shows it. */
  offlinePath: string
  name: string
  aliasPath: string
}

export interface GlobalConfig {
  /** The beginning of all addresses of the app. */
  readonly rootPath: string
  readonly tabBar: readonly TabEntry[]
  readonly pages: readonly { path: string }[]
}

export interface HeaderIcon {
  id: string
  image: string
  position?: { top: string; right: string; width: string; height: string }
}

/** Functions of the launch page for the others. */
export interface GlobalRouter {
  /** Calls `resolveCheckPermission` with the answer. */
  checkPermission(feature: string, texts: DialogTexts): void
  /** Explains that a permission is missing, and offers to open the phone's settings. */
  showPermissionDialog(texts: DialogTexts): void
  /** Shows the title bar, or hides it on tab pages. */
  setHeader(path: string): void
  hideHeader(): void
  /** Adds an icon to the title bar. A tap on it calls `onAppMessage`. */
  setHeaderIcon(icon: HeaderIcon): void
  removeHeaderIcon(ids: string | string[]): void
  clickHeaderIcon(id: string): void
  /** Opens an address in another web view over the app. */
  push(path: string, options?: object): void
  /** Opens a page of the app on top. */
  navigate(path: string): void
  /** Opens a page of the app with only `backPath` below it. */
  replaceAll(path: string, backPath?: string): void
}

/** Calls `answer` with whether the page can be left. */
export type LeaveGuard = (answer: (mayLeave: boolean) => void) => void

declare global {
  interface Window {
    globalConfig: GlobalConfig
    globalRouter: GlobalRouter
    /** Replaces `location` for the app: setting `href` to a web address opens it over the app. */
    $location?: Location
    enableAlertBeforeUnload?: LeaveGuard
    disableAlertBeforeUnload: () => void
    /** Runs the page's leave guard, and sends the answer to the calling web view. */
    askBeforeUnload: (askingView: string) => void
    resolveBeforeUnload?: (mayLeave: boolean) => void
    /** The functions of the app's router that the shell needs. */
    appRouter: {
      push: (to: { path: string }) => void
      /** Opens a page with nothing below it, and `next` on top. */
      replaceAll: (to: { path: string; next?: string }) => void
    }
    resolveCheckPermission?: (granted: boolean) => void
    /** Called with the id of a tapped icon of the title bar. */
    onAppMessage?: (iconId: string) => void
    /** The version of the installed package. */
    _versionPatch?: string
  }
}

/** Protocols of other apps that links can open. */
export const CLIENT_LINKS = ['alipays:', 'weixin:', 'tel:']

/**
 * Calls a function in another web view. The values are passed as escaped JSON, so they cannot inject code.
 */
export const callIn = <T>(view: WebView | undefined, name: string, ...values: unknown[]) =>
  view?.run<T>(`${name}(${values.map(value => JSON.stringify(value)).join()})`)

export const callLaunchPage = <Name extends keyof GlobalRouter>(
  name: Name,
  ...values: Parameters<GlobalRouter[Name]>
) => callIn(shell()?.launchView, `globalRouter.${name}`, ...values)
