import { type Component, shallowRef } from 'vue'
import { whenReconnected } from '@/core/network'
import common from './common'

type Glyphs = Partial<Record<string, Component>>

const others = shallowRef<Glyphs>()
let loading: Promise<void> | undefined

/** A load that fails is tried again by the next glyph that needs it, and when the network is back. */
export const loadGlyphs = () =>
  (loading ??= import('./others').then(
    all => void (others.value = all.default),
    () => {
      loading = undefined
      whenReconnected(loadGlyphs)
    },
  ))

/** None while it is on its way. The back end names glyphs, too, and may know more of them than the app. */
export function glyphNamed(name: string) {
  const known = (common as Glyphs)[name]
  if (known) return known
  void loadGlyphs()
  return others.value?.[name] ?? others.value?.star
}
