/** What the app asks of the native shell that carries it. */
export interface ShellBridge {
  readonly isAndroid: boolean
  /** The login token that the shell holds, empty when none. */
  readonly xStreamId: string
  /** A native dialog: true for the confirming button. */
  confirm(texts: DialogTexts): Promise<boolean>
  /** Runs a script in the launch page, where the shell's own operations live. */
  runInLaunchPage(script: string): void
  /** Asks Android for a permission: true when it is granted. */
  requestPermission(androidPermission: string): Promise<boolean>
  /** Asks for the permission to locate; "denied" when the customer refuses. */
  askToLocate(): Promise<string>
  position(): Promise<{ longitude: number; latitude: number }>
  saveToAlbum(picture: string): Promise<void>
  share(card: ShareCard): Promise<void>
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
    /** Put there by the shell; absent in a plain browser. */
    $h5plus?: ShellBridge
    /** Answers the permission check that is under way. */
    resolveCheckPermission?: (granted: boolean) => void
  }
}

export const shell = () => window.$h5plus
