import type { Component } from 'vue'
import { lateCode } from '@/core/lateComponent'
import common from './common'

type Glyphs = Partial<Record<string, Component>>

const others = lateCode<Glyphs>(() => import('./others'))
export const loadGlyphs = others.fetchCode

/** Undefined while loading, and for unknown names from the back end. */
export function glyphNamed(name: string) {
  const known = (common as Glyphs)[name]
  if (known) return known
  void loadGlyphs()
  return others.code.value?.[name] ?? others.code.value?.star
}
