import { nextTick, onScopeDispose, type Ref, useTemplateRef, watch } from 'vue'

const FOCUSABLE = 'a[href], button:not(:disabled), input:not(:disabled), select, textarea, [tabindex="0"]'

/** The open layers of all pages, the last one on top. */
const layers: HTMLElement[] = []
const topLayer = () => layers.findLast(layer => !layer.closest('[inert]'))

/** Holds the focus in the element with that template name while it is open, gives it back afterwards, and lets Escape close it. */
export function useFocusTrap(name: string, open: Ref<boolean>, close: () => void) {
  const layer = useTemplateRef<HTMLElement>(name)
  let before: Element | null = null

  const onKey = (event: KeyboardEvent) => {
    const element = layer.value
    if (!element || element !== topLayer()) return
    if (event.key === 'Escape') {
      event.stopImmediatePropagation()
      close()
    }
    if (event.key !== 'Tab') return
    const stops = [...element.querySelectorAll<HTMLElement>(FOCUSABLE)]
    const [edge, start] = event.shiftKey ? [stops[0], stops.at(-1)] : [stops.at(-1), stops[0]]
    const now = document.activeElement
    const isInside = now !== element && element.contains(now)
    if (!isInside || now === edge) {
      event.preventDefault()
      start?.focus()
    }
  }

  let held: HTMLElement | undefined
  const release = () => {
    removeEventListener('keydown', onKey, true)
    if (held) layers.splice(layers.indexOf(held), 1)
    held = undefined
    if (before instanceof HTMLElement) before.focus({ preventScroll: true })
    before = null
  }

  watch(
    open,
    async now => {
      if (!now) return release()
      before = document.activeElement
      addEventListener('keydown', onKey, true)
      await nextTick()
      if (!layer.value) return
      layers.push((held = layer.value))
      held.focus({ preventScroll: true })
    },
    { immediate: true },
  )
  onScopeDispose(release)
}
