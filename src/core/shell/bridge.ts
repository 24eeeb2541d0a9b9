/**
 * What the native shell does for the pages that it carries: the app, and the shell's own. It puts itself into
 * each of them as `$h5plus`, and says so with the event "shellready".
 *
 * Whoever has it can read the login and install code. So only an own page gets it: a file of the shell, or a
 * page of a host that its web view trusts. That is decided at each load, by the address at which the load ends,
 * and never holds for a frame inside the page. Every other page is foreign.
 *
 * The shell loads the app from its own folder, so the web view sends "null" as the origin of the app's requests.
 * The gateways, the CDN of the pictures and the host of the version file must allow that origin.
 */
export interface Shell {
  readonly isAndroid: boolean
  readonly deviceId: string
  /** The login token that the shell holds, empty when none. */
  readonly xStreamId: string
  /** Height of the system's status bar, in px, where the app reaches below it; else 0. */
  readonly statusBarHeight: number
  /** "none" and "unknown" mean that nothing gets through. */
  readonly networkType: string
  /** Runs at every change, until the function that comes back is called. */
  onNetworkChange(run: () => void): () => void

  /** The web view that shows this page. */
  readonly webView: WebView
  /** The first one, which lives as long as the app. */
  readonly launchView: WebView
  webViews(): WebView[]
  /** Makes a web view, `top` px below the top of the screen. It shows when another one has taken it in. */
  createWebView(id: string, address: string, top: number): WebView
  /** Opens a page of the shell over all others. A swipe closes it. */
  openWindow(id: string, page: string, extras: object): void
  createTitleView(top: number, height: number): TitleView
  /** What the phone's own back key does while this page's window is in front. */
  onBackKey(run: () => void): void
  /** Puts the app into the background, as Android's back key does by itself where there is no way back. */
  leaveApp(): void

  toast(text: string): void
  /** A native dialog: gives the number of the button, from 0. */
  confirm(dialog: { title?: string; content: string; buttons: string[] }): Promise<number>
  /** "authorized", "denied", "undetermined" (the system asks at the first use) or "unsupported". */
  permissionState(permission: string): Promise<string>
  /** The system's page with the settings of this app. */
  openAppSettings(): void
  /**
   * Asks Android for a permission, and waits for the customer's answer: true when it is granted, or when this
   * version of Android needs none for what it stands for.
   */
  requestPermission(androidPermission: string): Promise<boolean>
  /** Asks for a permission, such as "LOCATION", on any system, and gives its state after the answer. */
  askFor(permission: string): Promise<string>
  position(): Promise<{ longitude: number; latitude: number }>
  /**
   * Takes the web address of a picture, or a data address ("data:image/png;base64,…") of one that the app has
   * drawn. Resolves when the picture is in the album, and rejects when it is not. Where the system asks the
   * customer at the first save, it waits for the answer.
   */
  saveToAlbum(picture: string): Promise<void>
  /** Opens the gallery for pictures; none when the customer closes it. */
  pickFromGallery(several: boolean): Promise<File[]>
  /** Resolves when the card was shared. Rejects with an error named "AbortError" when the customer closes the sheet. */
  share(card: ShareCard): Promise<void>
  /** Covers this web view with the camera, which looks for such codes until it is closed. */
  startScanner(kinds: BarcodeKind[], handlers: ScanHandlers): { close(): void }

  /** Opens WeChat at a page of a mini program. The app's document gets "resume" when the customer is back. */
  navigateToWxMiniprogram(target: { appId: string; appPath: string; envVersion: 'release' }): Promise<void>

  /** Gives the HTTP status and the file that the phone keeps. */
  download(address: string): Promise<{ status: number; file: string }>
  /** Puts a package in place of the app's folder, whatever its version. It shows after the next start. */
  install(file: string): Promise<void>
  restart(): void
}

export interface WebView {
  readonly id: string
  /** The title of its page; for a page without one, its address. */
  readonly title: string
  /** What was passed when this window was opened. */
  readonly extras: object
  /** Runs at every change, until the function that comes back is called. */
  onTitleChange(run: (title: string) => void): () => void
  /** Moves its upper edge, in px from the top of the screen. */
  setTop(top: number): void
  /** Shows another web view, or a title bar, over this one. They go when it is reloaded or closed. */
  attach(view: WebView | TitleView): void
  /** Takes the pages of these hosts, named exactly and over https, for own ones. At first it trusts none. */
  trustHosts(hosts: readonly string[]): void
  /** Adds a script of the shell to every own page that it loads. */
  addScript(file: string): void
  /** Loads no web address any more, and tells which one was refused. */
  refuseWebAddresses(refused: (address: string) => void): void
  /** Runs a script in its page and gives the result, but waits for no promise. Rejects for a foreign page. */
  run<T>(script: string): Promise<T>
  canGoBack(): Promise<boolean>
  back(): void
  /** Loads the page anew, past every cache; where the error page shows, the address that has failed. */
  reload(): void
  close(): void
}

/** A native view that is drawn, not written in HTML. */
export interface TitleView {
  /** Draws these things over one another, in place of what was there. */
  draw(elements: Drawn[]): void
  onTap(run: (x: number, y: number) => void): void
  close(): void
}

export type Drawn =
  | { ground: string }
  | { text: string; size: string; color: string; bold: boolean; font: string }
  | { image: string; top: string; left?: string; right?: string; width: string; height: string }

export type BarcodeKind = 'QR' | 'EAN13' | 'EAN8'

export interface ScanHandlers {
  onmarked: (kind: BarcodeKind, text: string) => void
  onerror: () => void
}

export interface DialogTexts {
  title: string
  content: string
  confirm: string
  cancel: string
}

/** A card that opens a page of a mini program, or its web address where there is none. */
export interface ShareCard {
  title: string
  content?: string
  picture?: string
  webAddress: string
  miniProgramId?: string
  path?: string
}

declare global {
  interface Window {
    /** Absent in a plain browser, and in a foreign page. */
    $h5plus?: Shell
  }
}

export const shell = () => window.$h5plus

export function whenShellIsReady(run: () => void) {
  if (shell()) run()
  else document.addEventListener('shellready', run, { once: true })
}

/** Asks with two buttons: true for the confirming one. */
export const ask = async (native: Shell, { title, content, cancel, confirm }: DialogTexts) =>
  (await native.confirm({ title, content, buttons: [cancel, confirm] })) === 1
