import { watch } from 'vue'
import { sensors } from './analytics'
import { type LivingPage, topPage } from './navigation/stack'

// Records where customers tap, and which part of a page they read. It never sends text, which could be
// personal.

const CONTROLS = 'a, button, input, textarea, select, [role="button"], [role="tab"]'
/** Shorter stays (ms) count as scrolling. */
const SHORTEST_STAY = 2000

const screenOf = (page: LivingPage) => ({ page: page.row.page, width: innerWidth, height: innerHeight })

export function recordHeatMaps() {
  // by page, since each has its own scroll area and keeps its position while covered
  const scrolled = new WeakMap<LivingPage, number>()
  let stay: { page: LivingPage; top: number; since: number } | undefined

  function finishStay() {
    const now = Date.now()
    if (stay && now - stay.since >= SHORTEST_STAY)
      sensors.mark('heat_stay', { ...screenOf(stay.page), top: stay.top, duration: now - stay.since })
    const page = document.visibilityState === 'hidden' ? undefined : topPage()
    stay = page && { page, top: scrolled.get(page) ?? 0, since: now }
  }

  function onScroll({ target }: Event) {
    const page = topPage()
    if (!page || !(target instanceof Element) || !target.matches('main')) return
    scrolled.set(page, Math.round(target.scrollTop))
    finishStay()
  }

  function onClick({ target, clientX, clientY }: MouseEvent) {
    const page = topPage()
    const control = target instanceof Element && target.closest(CONTROLS)
    if (!page || !control) return
    sensors.mark('heat_click', {
      ...screenOf(page),
      element: [control.localName, ...control.classList].join('.'),
      x: Math.round(clientX),
      // relative to the page's content; bars and sheets do not scroll
      y: Math.round(clientY + (control.closest('main')?.scrollTop ?? 0)),
    })
  }

  watch(topPage, finishStay, { immediate: true })
  document.addEventListener('visibilitychange', finishStay)
  document.addEventListener('scroll', onScroll, { capture: true, passive: true })
  document.addEventListener('click', onClick, { capture: true })
}
