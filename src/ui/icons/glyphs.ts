import { type Component, shallowRef } from 'vue'
import { whenReconnected } from '@/core/network'
import common from './common'

type Glyphs = Partial<Record<string, Component>>

const others = shallowRef<Glyphs>()
let loading: Promise<void> | undefined
let failures = 0

/** After a failure, it loads again for the next icon, and later by itself. */
export const loadGlyphs = () =>
  (loading ??= import('./others').then(
    all => void (others.value = all.default),
    () => {
      loading = undefined
      whenReconnected(loadGlyphs, ++failures)
    },
  ))

/** Undefined while loading, and for unknown names from the back end. */
export function glyphNamed(name: string) {
  const known = (common as Glyphs)[name]
  if (known) return known
  void loadGlyphs()
  return others.value?.[name] ?? others.value?.star
}
