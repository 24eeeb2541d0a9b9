import { AxeBuilder } from '@axe-core/playwright'
import type { Page } from '@playwright/test'
import { shown } from './accountSteps'

/** Texts, controls and pictures of the current page that extend beyond its left or right edge. */
export const findOverflow = (page: Page) =>
  shown(page).evaluate(screen => {
    /** Ignores scrollable elements, texts with "…", and pictures cropped by their frame. */
    function isCut(element: Element, isPicture: boolean): boolean {
      if (element === screen || element.matches('main')) return false
      const { overflowX, textOverflow, webkitLineClamp, clipPath } = getComputedStyle(element)
      if (clipPath !== 'none') return true
      const isStrip = overflowX === 'auto' && element.scrollHeight <= element.clientHeight + 1
      const isShortened = textOverflow === 'ellipsis' || webkitLineClamp !== 'none'
      const cuts =
        isStrip || isShortened || element.matches('.track') || (isPicture && overflowX !== 'visible')
      return (cuts && !sticksOut(element.getBoundingClientRect())) || isCut(element.parentElement!, isPicture)
    }
    const sticksOut = ({ left, right, width }: DOMRect) => width > 0 && (left < -1 || right > innerWidth + 1)

    const found: string[] = []
    const range = document.createRange()
    for (const element of screen.querySelectorAll('*')) {
      const texts = [...element.childNodes].filter(node => node instanceof Text && node.data.trim())
      const boxes = texts.map(text => (range.selectNode(text), range.getBoundingClientRect()))
      if (element.matches('button, input, textarea, img')) boxes.push(element.getBoundingClientRect())
      if (
        boxes.some(sticksOut) &&
        // floating buttons can be tucked into the edge on purpose
        !element.closest('[inert], [data-tucked]') &&
        element.checkVisibility({ visibilityProperty: true }) &&
        !isCut(element, element.matches('img'))
      )
        found.push(element.outerHTML.slice(0, 160))
    }
    return found
  })

/** Enlarges the text like a messenger's setting; boxes keep their size. An empty `size` resets it. */
export const setTextSize = (page: Page, size: string) =>
  page.evaluate(size => document.body.style.setProperty('-webkit-text-size-adjust', size), size)

/** False for a blank page, a spinner, an error, or an empty state. */
export const hasContent = (page: Page) =>
  shown(page).evaluate(
    (screen: HTMLElement) =>
      !screen.querySelector('[role=progressbar][aria-label=加载中], .empty:not(:has(h1))') &&
      (!!screen.innerText.trim() || !!screen.querySelector('img, iframe')),
  )

/** Fixed brand colours with a contrast below 4.5, which we cannot change. */
const BRAND_COLOURS: string[] = [
  // the gold line's button
  '#ffffff on #8a8173',
]

/** Accessibility problems on the current page, found by axe. */
export async function findAccessibilityProblems(page: Page) {
  // inject axe once, since that takes longer than the check
  const axeSource = (await page.evaluate(() => 'axe' in window)) ? ';' : undefined
  const { violations } = await new AxeBuilder({ page, axeSource })
    .setLegacyMode()
    .options({ resultTypes: ['violations'], iframes: false })
    .analyze()

  return violations.flatMap(({ id, nodes }) =>
    nodes.flatMap(({ html, any }) => {
      const colours = id === 'color-contrast' && `${any[0].data.fgColor} on ${any[0].data.bgColor}`
      return colours && BRAND_COLOURS.includes(colours) ? [] : `${colours || id}: ${html.slice(0, 160)}`
    }),
  )
}
