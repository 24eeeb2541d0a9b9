import { useDebounceFn, useMutationObserver } from '@vueuse/core'
import { computed, type Ref, watch } from 'vue'
import { usePageScroll } from '@/core/navigation/pageScroll'
import { usePageVisible } from '@/core/navigation/stack'

const TAPPABLE = 'a, button, input, [role="button"]'
/** The part of a button's label that may be covered. */
const MAX_COVERED = 0.2
/** Sheets and messages, which lie over the floating buttons. */
const OVERLAYS = '.popup, .notice'

/**
 * Moves `yielding` floating buttons to the edge when they would cover a button of the page. The first tap on
 * a tucked button brings it back.
 */
export function useTucking(column: Readonly<Ref<HTMLElement | null>>) {
  const scroll = usePageScroll()
  const visible = usePageVisible()
  const content = computed(() => column.value?.closest('.page-frame')?.querySelector('main'))

  /** The customer has brought it back, so it stays until the page scrolls or is left. */
  let wanted: Element | undefined
  watch([visible, () => scroll.isMoving], () => (wanted = undefined))

  function arrange() {
    if (!column.value || !visible.value || scroll.isMoving) return
    const { right: edge } = column.value.parentElement!.getBoundingClientRect()
    const margin = parseFloat(getComputedStyle(column.value).marginRight)
    for (const button of column.value.querySelectorAll('.yielding')) {
      const { width, height, top } = button.getBoundingClientRect()
      const untucked = new DOMRect(edge - margin - width, top, width, height)
      button.toggleAttribute('data-tucked', button !== wanted && hidesButton(untucked, column.value))
    }
  }

  const arrangeLater = useDebounceFn(arrange, 300)
  function makeRoom() {
    // at once, or the buttons would first lie over the page's, and take a tap that was meant for those
    arrange()
    // when the content has come to rest
    void arrangeLater()
  }
  // new content and late campaigns move buttons
  useMutationObserver([content, column], makeRoom, { childList: true, subtree: true })
  watch([visible, () => scroll.isMoving, column], makeRoom, { flush: 'post' })

  return function bringBack(tap: Event) {
    const button = (tap.target as Element).closest('[data-tucked]')
    if (!button) return
    tap.stopPropagation()
    button.removeAttribute('data-tucked')
    wanted = button
  }
}

function hidesButton({ left, top, right, bottom, width, height }: DOMRect, column: Element) {
  const elementsAtPoints = [0.1, 0.5, 0.9].flatMap(x =>
    [0.1, 0.5, 0.9].map(y => document.elementsFromPoint(left + x * width, top + y * height)),
  )
  const isBelow = (element: Element) => !column.contains(element) && !element.closest(OVERLAYS)
  const below = new Set(elementsAtPoints.flatMap(elements => elements.find(isBelow)?.closest(TAPPABLE) ?? []))
  return [...below].some(element => {
    // measure the label, since a row's tap area can be much larger
    const content = document.createRange()
    content.selectNodeContents(element)
    const other = content.getBoundingClientRect()
    const sharedWidth = Math.min(right, other.right) - Math.max(left, other.left)
    const sharedHeight = Math.min(bottom, other.bottom) - Math.max(top, other.top)
    return sharedWidth * sharedHeight > MAX_COVERED * other.width * other.height
  })
}
