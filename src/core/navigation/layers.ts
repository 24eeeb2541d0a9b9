import { shallowReactive } from 'vue'
import { type LivingPage, topPage } from './stack'

/** What lies over a page and holds the focus: a sheet, a dialog, the picture viewer. */
export interface Layer {
  /** The page that it belongs to. Without one it lies over every page. */
  page?: LivingPage
  /** Absent when the customer has to answer it: then neither Escape nor a step back closes it. */
  close?: () => void
}

const layers = shallowReactive<Layer[]>([])

/** The layer that Escape and a step back close first. */
export const topLayer = () => layers.findLast(({ page }) => !page || page === topPage())

export const addLayer = (layer: Layer) => void layers.push(layer)

export function removeLayer(layer: Layer) {
  const index = layers.indexOf(layer)
  if (index >= 0) layers.splice(index, 1)
}
