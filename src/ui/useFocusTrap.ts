import { inject, nextTick, onScopeDispose, type Ref, useTemplateRef, watch } from 'vue'
import { addLayer, closeLayer, type Layer, removeLayer, topLayer } from '@/core/navigation/layers'
import { pageKey } from '@/core/navigation/stack'

const FOCUSABLE = 'a[href], button:not(:disabled), input:not(:disabled), select, textarea, [tabindex="0"]'

/**
 * Makes an element a layer while it is open: it traps the focus and returns it afterwards. Escape or a step
 * back calls `close`, if there is one.
 */
export function useFocusTrap(name: string, open: Ref<boolean>, close?: () => void) {
  const element = useTemplateRef<HTMLElement>(name)
  const layer: Layer = { page: inject(pageKey, undefined), close }
  let before: Element | null = null

  const onKey = (event: KeyboardEvent) => {
    if (!element.value || layer !== topLayer()) return
    if (event.key === 'Escape') {
      event.stopImmediatePropagation()
      closeLayer(layer)
    }
    if (event.key !== 'Tab') return
    const stops = [...element.value.querySelectorAll<HTMLElement>(FOCUSABLE)]
    const [edge, start] = event.shiftKey ? [stops[0], stops.at(-1)] : [stops.at(-1), stops[0]]
    const now = document.activeElement
    const isInside = now !== element.value && element.value.contains(now)
    if (!isInside || now === edge) {
      event.preventDefault()
      start?.focus()
    }
  }

  const release = () => {
    removeEventListener('keydown', onKey, true)
    removeLayer(layer)
    if (before instanceof HTMLElement) before.focus({ preventScroll: true })
    before = null
  }

  watch(
    open,
    async now => {
      if (!now) return release()
      before = document.activeElement
      addEventListener('keydown', onKey, true)
      addLayer(layer)
      await nextTick()
      element.value?.focus({ preventScroll: true })
    },
    { immediate: true },
  )
  onScopeDispose(release)
}
