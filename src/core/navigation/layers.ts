import { shallowReactive } from 'vue'
import { type LivingPage, topPage } from './stack'

/** A sheet, dialog or picture viewer over a page, which traps the focus. */
export interface Layer {
  /** The page below. Undefined for layers over all pages. */
  page?: LivingPage
  /** Undefined for a layer that needs an answer, which neither Escape nor a step back closes. */
  close?: () => void
}

const layers = shallowReactive<Layer[]>([])

/** The layer that Escape or a step back closes. */
export const topLayer = () => layers.findLast(({ page }) => !page || page === topPage())

let closings = 0

/** Call it for Escape and a step back. */
export function closeLayer({ close }: Layer) {
  if (!close) return
  closings++
  close()
}

/** Returns a function that tells whether the customer has closed a layer since then. */
export function watchClosings() {
  const before = closings
  return () => closings > before
}

export const addLayer = (layer: Layer) => void layers.push(layer)

export function removeLayer(layer: Layer) {
  const index = layers.indexOf(layer)
  if (index >= 0) layers.splice(index, 1)
}
