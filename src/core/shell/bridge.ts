/**
 * The interface between the native shell and its pages: the app, and the pages of the package. The shell sets
 * `$h5plus` in each of them and fires the event "shellready".
 *
 * The bridge can read the login token and install code, so only own pages get it: files of the package, and
 * pages of hosts that the web view trusts (`trustHosts`). The shell decides at each load, after redirects.
 * Frames never get the bridge. All other pages are called foreign.
 *
 * The app runs from files, so its requests have the origin "null". The gateways, the picture CDN and the host
 * of the version file must allow that origin.
 */
export interface Shell {
  readonly isAndroid: boolean
  readonly deviceId: string
  /** The shell's login token; empty without a login. */
  readonly xStreamId: string
  /** The height of the status bar in px, if the app extends below it; otherwise 0. */
  readonly statusBarHeight: number
  /** "none" and "unknown" mean offline. */
  readonly networkType: string
  /** Runs after each change. Returns a function to stop. */
  onNetworkChange(run: () => void): () => void

  /** The web view of this page. */
  readonly webView: WebView
  /** The first web view, which is never closed. */
  readonly launchView: WebView
  webViews(): WebView[]
  /** Creates a web view, `top` px below the top of the screen. It becomes visible with `attach`. */
  createWebView(id: string, address: string, top: number): WebView
  /** Opens a page of the package over all others. A swipe closes it. */
  openWindow(id: string, page: string, extras: object): void
  createTitleView(top: number, height: number): TitleView
  /** Handles the phone's back key while this page's window is in front. */
  onBackKey(run: () => void): void
  /** Puts the app into the background, like Android's back key on a first page. */
  leaveApp(): void

  toast(text: string): void
  /** Opens a native dialog. Resolves with the index of the button. */
  confirm(dialog: { title?: string; content: string; buttons: string[] }): Promise<number>
  /** "authorized", "denied", "undetermined" (the system asks on first use) or "unsupported". */
  permissionState(permission: string): Promise<string>
  /** Opens the system's settings for this app. */
  openAppSettings(): void
  /**
   * Asks for an Android permission and waits for the answer. True when granted, or when this version of
   * Android does not need it.
   */
  requestPermission(androidPermission: string): Promise<boolean>
  /** Asks for a permission such as "LOCATION" on any system, and returns its state after the answer. */
  askFor(permission: string): Promise<string>
  /** As the phone's own positioning reports it, so in WGS-84. */
  position(): Promise<{ longitude: number; latitude: number }>
  /**
   * Saves a picture to the album. Takes a web address, or a data address ("data:image/png;base64,…") of a
   * generated picture. Resolves when the picture is saved, and rejects otherwise. If the system asks for
   * permission first, it waits for the answer.
   */
  saveToAlbum(picture: string): Promise<void>
  /** Opens the gallery. Resolves with an empty list when cancelled. */
  pickFromGallery(several: boolean): Promise<File[]>
  /**
   * Resolves when the card was shared. Rejects with an "AbortError" when the customer cancels. WeChat sends no
   * answer when the customer stays there after sharing.
   */
  share(card: ShareCard): Promise<void>
  /** Covers this web view with the camera, and scans codes until it is closed. */
  startScanner(kinds: BarcodeKind[], handlers: ScanHandlers): { close(): void }

  /**
   * Opens a page of a mini program in WeChat. `appId` is its account, such as "gh_1a2b3c". Resolves as soon as
   * WeChat opens, and rejects if it cannot. The document gets the event "resume" when the customer is back.
   */
  navigateToWxMiniprogram(target: { appId: string; appPath: string; envVersion: 'release' }): Promise<void>

  /** Downloads a file to the phone, and returns the HTTP status and its path. */
  download(address: string): Promise<{ status: number; file: string }>
  /** Replaces the app's folder with a package of any version. It is used after the next restart. */
  install(file: string): Promise<void>
  restart(): void
}

export interface WebView {
  readonly id: string
  /** The page's title, or its address if it has none. */
  readonly title: string
  /** The data passed when this window was opened. */
  readonly extras: object
  /** Runs after each change. Returns a function to stop. */
  onTitleChange(run: (title: string) => void): () => void
  /** Moves the upper edge, in px from the top of the screen. */
  setTop(top: number): void
  /**
   * Shows another web view or a title bar over this one. It is removed when this web view is reloaded or
   * closed.
   */
  attach(view: WebView | TitleView): void
  /** Gives the bridge to pages of these hosts (exact names, over https). Default: none. */
  trustHosts(hosts: readonly string[]): void
  /** Adds a script of the package to every own page. */
  addScript(file: string): void
  /** From now on, loads no web addresses and reports them instead. */
  refuseWebAddresses(refused: (address: string) => void): void
  /**
   * Runs a script in the page and returns its result, without waiting for promises. Rejects for foreign
   * pages.
   */
  run<T>(script: string): Promise<T>
  canGoBack(): Promise<boolean>
  back(): void
  /** Reloads the page without caches. On the error page, it loads the failed address again. */
  reload(): void
  close(): void
}

/** A natively drawn view without HTML. */
export interface TitleView {
  /** Replaces the content with these elements. */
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

/** A card that opens a page of a mini program, or else a web address. */
export interface ShareCard {
  title: string
  content?: string
  picture?: string
  webAddress: string
  /** The mini program's account at WeChat, such as "gh_1a2b3c". WeChat takes no app id here. */
  wechatAccountId?: string
  path?: string
}

declare global {
  interface Window {
    /** Undefined in a browser and in foreign pages. */
    $h5plus?: Shell
  }
}

export const shell = () => window.$h5plus

export function whenShellIsReady(run: () => void) {
  if (shell()) run()
  else document.addEventListener('shellready', run, { once: true })
}

/** A dialog with two buttons. True for the confirm button. */
export const ask = async (native: Shell, { title, content, cancel, confirm }: DialogTexts) =>
  (await native.confirm({ title, content, buttons: [cancel, confirm] })) === 1
