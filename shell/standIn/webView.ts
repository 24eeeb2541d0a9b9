import { isSecure } from '@/core/address'
import type { Drawn, Shell, TitleView, WebView } from '@/core/shell/bridge'
import { phone } from './state'

type Page = Window & typeof globalThis

/** The package's folder. Its pages count as files on the phone. */
const FOLDER = new URL('shell/', location.href).href
const isWebAddress = (address: string) => /^https?:/.test(address) && !address.startsWith(FOLDER)

export const add = <Tag extends keyof HTMLElementTagNameMap>(
  tag: Tag,
  className: string,
  parent?: Element,
) => {
  const element = document.createElement(tag)
  element.className = className
  parent?.append(element)
  return element
}

/**
 * The time in ms that a web view needs to close. All frames share one history, so it must first go back to its
 * first page.
 */
const CLOSING_TIME = 500

/** All open web views, oldest first. */
export const webViews: FramedView[] = []

/** A web view as a frame. */
export class FramedView implements WebView {
  readonly element = add('div', 'view')
  private readonly frame = add('iframe', '', this.element)
  private page?: Page
  private knownDocument?: Document
  /** Replaces a page of another host, which scripts cannot access. */
  private readonly substitute = add('iframe', '', this.element)
  private trustedHosts: readonly string[] = []
  private readonly scripts: string[] = []
  private readonly listeners = new Set<(title: string) => void>()
  private readonly children: { close(): void }[] = []
  private refused?: (address: string) => void
  onBackKey?: () => void

  constructor(
    readonly id: string,
    private readonly address: string,
    private readonly shellOf: (view: FramedView) => Shell,
    readonly extras: object = {},
  ) {
    this.frame.title = id
    this.substitute.hidden = true
    this.frame.onload = () => this.onPageLoaded(this.reachablePage())
    this.load()
    webViews.push(this)
  }

  private failed = false
  private load() {
    this.failed = isWebAddress(this.address) && phone.network === 'none'
    this.frame.src = new URL(this.failed ? 'error.html' : this.address, FOLDER).href
  }

  shows = (page: Window) => this.frame.contentWindow === page

  private reachablePage() {
    const page = this.frame.contentWindow as Page
    try {
      return page.document && page
    } catch {
      return this.substitute.contentWindow as Page
    }
  }

  private isOwn({ location: { href, hostname } }: Page) {
    return href.startsWith(FOLDER) || (isSecure(href) && this.trustedHosts.includes(hostname))
  }

  /** Initialises a loaded page once. */
  onPageLoaded(page: Page) {
    if (page.document === this.knownDocument) return
    this.knownDocument = page.document
    this.page = page
    page.navigation.addEventListener('navigate', event => {
      if (!this.refused || !event.cancelable || !isWebAddress(event.destination.url)) return
      event.preventDefault()
      this.refused(event.destination.url)
    })
    const reportTitle = () => this.listeners.forEach(listener => listener(this.title))
    new page.MutationObserver(reportTitle).observe(page.document.head, { childList: true, subtree: true })
    reportTitle()
    if (this.isOwn(page)) void this.injectShell(page)
  }

  /** Gives a page the bridge and the shell's scripts. */
  private async injectShell(page: Page) {
    page.$h5plus = this.shellOf(this)
    for (const file of this.scripts) {
      const script = page.document.createElement('script')
      script.src = new URL(file, FOLDER).href
      page.document.head.append(script)
      await new Promise(resolve => (script.onload = resolve))
    }
    page.document.dispatchEvent(new page.Event('shellready'))
  }

  get title() {
    return this.page?.document.title || this.page?.location.href.replace('about:blank', this.address) || ''
  }
  onTitleChange(run: (title: string) => void) {
    this.listeners.add(run)
    return () => this.listeners.delete(run)
  }
  setTop(top: number) {
    this.element.style.top = `${top}px`
  }
  attach(view: FramedView | DrawnView) {
    this.element.append(view.element)
    this.children.push(view)
  }
  trustHosts(hosts: readonly string[]) {
    this.trustedHosts = hosts
  }
  addScript(file: string) {
    this.scripts.push(file)
  }
  refuseWebAddresses(refused: (address: string) => void) {
    this.refused = refused
  }
  async run<T>(script: string): Promise<T> {
    if (!this.page || !this.isOwn(this.page)) throw new Error(`${this.id} shows no own page`)
    const result = this.page.eval(script)
    // native calls return plain values, never promises
    return result instanceof this.page.Promise ? (undefined as T) : result
  }
  async canGoBack() {
    return !!this.page?.navigation.canGoBack
  }
  back() {
    if (this.page?.navigation.canGoBack) this.page.navigation.back()
  }
  reload() {
    this.closeChildren()
    if (this.failed) this.load()
    else setTimeout(() => this.page?.location.reload(), CLOSING_TIME)
  }
  close() {
    if (!webViews.includes(this)) return
    this.closeChildren()
    webViews.splice(webViews.indexOf(this), 1)
    this.element.hidden = true
    this.frame.title = ''
    if (!this.page) return
    this.page.$h5plus = undefined
    const { navigation } = this.page
    if (navigation.canGoBack) navigation.traverseTo(navigation.entries()[0].key)
    setTimeout(() => this.element.remove(), CLOSING_TIME)
  }
  private closeChildren() {
    for (const child of this.children.splice(0)) child.close()
  }
}

/** A title bar. On a phone it is drawn natively and has no elements. */
export class DrawnView implements TitleView {
  readonly element = add('div', 'title-view')

  constructor(top: number, height: number) {
    Object.assign(this.element.style, { top: `${top}px`, height: `${height}px` })
  }
  draw(things: Drawn[]) {
    this.element.replaceChildren(...things.map(toElement))
  }
  onTap(run: (x: number, y: number) => void) {
    this.element.onclick = ({ clientX, clientY }) => {
      const { left, top } = this.element.getBoundingClientRect()
      run(clientX - left, clientY - top)
    }
  }
  close() {
    this.element.remove()
  }
}

function toElement(thing: Drawn) {
  if ('image' in thing) {
    const { image, ...place } = thing
    const picture = add('img', '')
    picture.src = new URL(image, FOLDER).href
    Object.assign(picture.style, { inset: 'auto', ...place })
    return picture
  }
  const box = add('span', '')
  if ('ground' in thing) box.style.background = thing.ground
  else {
    box.textContent = thing.text
    box.style.color = thing.color
    box.style.font = `${thing.bold ? 'bold' : 'normal'} ${thing.size} ${thing.font}`
  }
  return box
}
