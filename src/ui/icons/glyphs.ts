import { type Component, shallowRef } from 'vue'
import common from './common'

type Glyphs = Partial<Record<string, Component>>

const others = shallowRef<Glyphs>()
let loading: Promise<unknown> | undefined

/** One that fails is tried again by the next glyph that needs it. */
export const loadGlyphs = () =>
  (loading ??= import('./others').then(
    all => (others.value = all.default),
    () => (loading = undefined),
  ))

/** None while it is on its way. The back end names glyphs, too, and may know more of them than the app. */
export function glyphNamed(name: string) {
  const known = (common as Glyphs)[name]
  if (known) return known
  void loadGlyphs()
  return others.value?.[name] ?? others.value?.star
}
