import { fontFamily } from './title'

/** Name, ink and ground of the small signs beside the names of stores and cities. */
const marks = new Map([
  ['blue', ['青禾映', '#32a842', '#f0fff0']],
  ['gold', ['大师', '#8a8173', '#f3f2ec']],
  ['family', ['家庭', '#c07a3e', '#fdf3ea']],
  ['kids', ['儿童', '#b08a1e', '#fdf7df']],
  ['dorvek', ['澜序', '#a86a84', '#fbf0f4']],
  ['guofeng', ['国风', '#7a68a8', '#f4f1fb']],
])

/** "allprods_brand_gold", "long_brand_gold" and "logo-gold". */
export function drawBrandMark(file: string) {
  const mark = marks.get(file.match(/^(?:allprods_brand_|long_brand_|logo-)(\w+)(?:-v2)?$/)?.[1] ?? '')
  if (!mark) return
  const [name, ink, ground] = mark
  const width = 24 + 24 * name.length
  const content =
    `<rect width="${width}" height="40" rx="8" fill="${ground}"/>` +
    `<text x="12" y="28.5" font-family="${fontFamily}" font-size="24" font-weight="500" fill="${ink}">${name}</text>`
  return { width, height: 40, content }
}
