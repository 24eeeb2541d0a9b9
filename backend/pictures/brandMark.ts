import { LINES, STORE_TYPES, type StoreType } from '../../src/studio/brands/records'
import { fontFamily } from './title'

/** Name, text colour and background of the labels for stores and cities. */
const MARKS: Record<StoreType, [name: string, ink: string, ground: string]> = {
  blue: ['青禾映', '#218231', '#f0fff0'],
  gold: ['大师', '#6e624e', '#f3f2ec'],
  family: ['家庭', '#a85100', '#fdf3ea'],
  kids: ['儿童', '#856611', '#fdf7df'],
  dorve: ['澜序', '#96506e', '#fbf0f4'],
  dorve_hanfu: ['国风', '#7a68a8', '#f4f1fb'],
}

/** "allprods_brand_gold", "long_brand_gold", "order_store_label_gold" and "logo-gold". */
export function drawBrandMark(file: string) {
  const [, key] = file.match(/^(?:allprods_brand_|long_brand_|order_store_label_|logo-)(\w+)(?:-v2)?$/) ?? []
  const line = STORE_TYPES.find(code => code === key || LINES[code].mark.endsWith(`_${key}`))
  if (!line) return
  const [name, ink, ground] = MARKS[line]
  const width = 24 + 24 * name.length
  const content =
    `<rect width="${width}" height="40" rx="8" fill="${ground}"/>` +
    `<text x="12" y="28.5" font-family="${fontFamily}" font-size="24" font-weight="500" fill="${ink}">${name}</text>`
  return { width, height: 40, content }
}
