import { range } from 'es-toolkit'
import { glyph } from './colourIcons'
import { box, dot, inked, line, shape, wash } from './ink'

/** The enamel of a medal's face, and its ribbon. */
const ENAMELS = {
  green: ['#bdeebd', '#3fa94c'],
  rose: ['#fbd2cd', '#e2685e'],
  amber: ['#ffe9b0', '#f08c3a'],
  blue: ['#cfe4f6', '#5591c8'],
  violet: ['#e4d6f8', '#8d6bd0'],
}
export type Enamel = keyof typeof ENAMELS

const GOLD = '#f2c45a'

/** A gold rosette on its ribbon, or only the outline when the medal is not earned yet. */
export function drawMedal(enamel: string, name: string) {
  const isLit = Object.hasOwn(ENAMELS, enamel)
  const [face, ribbon] = isLit ? ENAMELS[enamel as Enamel] : ['#26252b', '#2c2b32']
  const [metal, ink] = isLit ? [GOLD, '#000'] : ['#34333b', '#6d6b76']
  const scallops = range(17).map(at => {
    const angle = (at * Math.PI) / 8
    return `${(250 + 176 * Math.sin(angle)).toFixed(1)} ${(214 - 176 * Math.cos(angle)).toFixed(1)}`
  })
  const body = inked(
    7,
    shape('M168 330l-50 134 62-10 40 36 40-130z', ribbon),
    shape('M332 330l50 134-62-10-40 36-40-130z', ribbon),
    shape(`M${scallops.join('A42 42 0 0 1 ')}z`, metal),
    dot(250, 214, 138, face),
    isLit ? line('M142 190a112 112 0 0 1 70-80', 'stroke="#fff" stroke-width="10"') : '',
  )
  const content = body.replace('#000', ink) + glyph(name, ink, 'translate(172 136) scale(6.5)', 1.4)
  return { width: 500, height: 500, content }
}

export const sparkle = (x: number, y: number, size: number, fill: string) =>
  shape(
    `M${x} ${y - size}Q${x} ${y} ${x + size} ${y}Q${x} ${y} ${x} ${y + size}Q${x} ${y} ${x - size} ${y}Q${x} ${y} ${x} ${y - size}z`,
    fill,
  )

const glow = (y: number, radius: number, colour: string) =>
  `<radialGradient id="glow"><stop stop-color="${colour}" stop-opacity=".38"/><stop offset="1" stop-color="${colour}" stop-opacity="0"/></radialGradient>` +
  dot(375, y, radius, 'url(#glow)')

const stars = (fill: string) =>
  sparkle(70, 90, 26, fill) + sparkle(150, 50, 12, fill) + sparkle(46, 190, 10, fill)

const sign = (name: string, fill: string) =>
  dot(72, 72, 70, fill) + glyph(name, '#000', 'translate(30 30) scale(3.5)', 1.6)

const DECOR: Partial<Record<string, [width: number, height: number, content: string]>> = {
  'medal-top_bg': [
    750,
    460,
    glow(-60, 520, '#48ce55') + wash(0.5, sparkle(470, 150, 14, '#fff'), sparkle(420, 250, 8, '#fff')),
  ],
  'medal-bottom_bg': [750, 400, glow(520, 520, '#8d6bd0')],
  'light-bg': [750, 760, glow(340, 380, GOLD)],
  'star-bg': [300, 300, wash(0.6, stars(GOLD))],
  'rectangle-bg': [
    300,
    300,
    wash(
      0.05,
      `<g transform="rotate(-18 200 220)">${box(110, 110, 260, 300, '#fff', 24)}${box(170, 170, 260, 300, '#fff', 24)}</g>`,
    ),
  ],
  medal_starbg: [460, 460, wash(0.06, sparkle(320, 320, 170, '#000'), sparkle(150, 170, 56, '#000'))],
  'reward-coupon': [144, 144, sign('ticket', ENAMELS.rose[0])],
  'reward-integral': [144, 144, sign('coins', ENAMELS.amber[0])],
}

/** Decorations around the medals. */
export function drawMedalDecor(name: string) {
  if (!Object.hasOwn(DECOR, name)) return
  const [width, height, content] = DECOR[name]!
  return { width, height, content }
}
