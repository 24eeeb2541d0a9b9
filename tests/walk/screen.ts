// These functions run in the browser, so they cannot use anything outside their own body.

export interface Target {
  index: number
  name: string
  /** Equal for all rows of a list. */
  kind: string
  isField: boolean
  isMain: boolean
  isInLayer: boolean
}

declare global {
  interface Window {
    walkTargets: HTMLElement[]
    onTap(): void
  }
}

/** Runs at the start of every document. */
export function prepare() {
  addEventListener('pointerdown', () => window.onTap(), { capture: true })
  // prevents the browser's dialog for phone numbers and other apps, which would block all taps
  navigation.addEventListener(
    'navigate',
    event => /^http/.test(event.destination.url) || event.preventDefault(),
  )
}

/** Visible problems of the screen. */
export async function inspect() {
  for (const animation of document.getAnimations())
    if (Number.isFinite(animation.effect?.getComputedTiming().endTime)) animation.finish()
  await new Promise(requestAnimationFrame)

  const isSeen = (element: Element) => {
    const { top, bottom, width } = element.getBoundingClientRect()
    return (
      width > 0 && bottom > 0 && top < innerHeight && element.checkVisibility({ visibilityProperty: true })
    )
  }
  const seen = (within: ParentNode, selector: string) =>
    [...within.querySelectorAll<HTMLElement>(selector)].filter(isSeen)
  const hasContent = (element: HTMLElement) =>
    !!element.innerText.trim() || seen(element, 'img, svg, canvas, iframe, video, .spinner').length > 0

  const page = document.querySelector<HTMLElement>('section.page:not([inert])')
  const layers = seen(document, '.popup, .column > .notice').filter(layer => !layer.closest('.covered'))
  const parts = page ? [page, ...layers] : layers
  const labels = parts
    .flatMap(part => [...part.querySelectorAll<HTMLInputElement>('input, textarea, img, [aria-label]')])
    .flatMap(element => [
      element.value,
      element.alt,
      element.ariaLabel,
      element.src?.replace(/^data:.*/s, ''),
    ])
  const words = [
    document.title,
    location.hash,
    ...parts.map(part => part.innerText),
    ...labels.filter(Boolean),
  ]
  const content = page?.querySelector('main') ?? page

  return {
    isApp: !!document.querySelector('#app'),
    nonsense: words.join('\n').match(/.{0,40}(NaN|undefined|\bnull\b|\[object |Invalid Date).{0,20}/)?.[0],
    isEmpty: !(content && hasContent(content)) && !layers.some(hasContent),
    hasBrokenPicture: parts
      .flatMap(part => [...part.querySelectorAll('img')])
      .some(picture => isSeen(picture) && picture.complete && picture.src && !picture.naturalWidth),
    hasToast: !!document.querySelector('.column > .notice:not(:has(.spinner))'),
    isCovered: layers.some(layer => layer.matches('.notice') || !hasContent(layer)),
    isMoving: layers.some(layer => layer.matches('.popup-enter-active, .popup-leave-active')),
    // a page may wait for the layer above it
    isWaiting: seen(layers.at(-1) ?? page ?? document, '.spinner').length > 0,
  }
}

/** Everything that can be tapped in the top layer, including parts to scroll to. */
export function findTargets(): Target[] {
  const middle = document.elementFromPoint(innerWidth / 2, innerHeight / 2)
  const layer =
    middle?.closest('dialog, .popup, .van-popup, .column > .notice, section.page') ?? document.body
  const selector =
    'button, a[href], label, input, textarea, summary, [role=button], [role=tab], [role=radio], [role=switch]'
  window.walkTargets = [...layer.querySelectorAll<HTMLElement>(selector)].filter(
    element =>
      element.checkVisibility({ visibilityProperty: true }) &&
      element.getBoundingClientRect().width > 0 &&
      !element.matches(':disabled, [inert] *'),
  )
  return window.walkTargets.map((element, index) => {
    const { ariaLabel, innerText, placeholder, tagName, classList, parentElement } =
      element as HTMLInputElement
    const name = ariaLabel || innerText || placeholder || element.querySelector('img')?.alt || tagName
    return {
      index,
      name: name.replace(/\s+/g, ' ').trim().slice(0, 24),
      kind: `${parentElement?.classList[0]} ${tagName}.${classList[0]}`,
      isField: element.matches('textarea, input:read-write'),
      isMain: element.matches('.h-btn.main'),
      isInLayer: !layer.matches('body, .page'),
    }
  })
}

/** Scrolls to a target and returns its position. */
export function aimAt(index: number) {
  const element = window.walkTargets?.[index]
  if (!element?.isConnected) return
  const middle = () => {
    const { x, y, width, height } = element.getBoundingClientRect()
    return { x: x + width / 2, y: y + height / 2 }
  }
  if (!element.contains(document.elementFromPoint(middle().x, middle().y)))
    element.scrollIntoView({ block: 'center', inline: 'center', behavior: 'instant' })
  return middle()
}
