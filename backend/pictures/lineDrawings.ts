import { fontFamily } from './title'

const round = 'stroke-linecap="round" stroke-linejoin="round"'

const tabIcons = new Map([
  ['home', 'M4 10.5 12 3.5l8 7V20h-5v-5.5H9V20H4z'],
  ['product', 'M4 4h6.5v6.5H4zM13.5 4H20v6.5h-6.5zM4 13.5h6.5V20H4zM13.5 13.5H20V20h-6.5z'],
  ['order', 'M5.5 3h13v18l-3.2-2.3L12 21l-3.3-2.3L5.5 21zM9.5 8.5h5M9.5 12.5h5'],
  ['custom-topping', 'M5 3.5h14M12 20.5V8M6 13.5 12 7.5l6 6'],
  ['mine', 'M12 3.5a4 4 0 1 1 0 8 4 4 0 0 1 0-8zM4 20.5c.5-4 3.5-6 8-6s7.5 2 8 6'],
])

export function drawTabIcon(name: string) {
  const lines = tabIcons.get(name.replace('_cur', ''))
  if (!lines) return undefined
  const ink = /_cur|topping/.test(name)
    ? 'stroke="#000" stroke-width="2"'
    : 'stroke="#b9b9b9" stroke-width="1.5"'
  return {
    width: 56,
    height: 56,
    content: `<path transform="scale(2.333)" fill="none" ${ink} ${round} d="${lines}"/>`,
  }
}

export const drawShareIcon = () => ({
  width: 72,
  height: 72,
  content: `<path transform="scale(3)" fill="none" stroke="#000" stroke-width="1.6" ${round} d="M12 15V3.5M8 7l4-4 4 4M8 10.5H5V21h14V10.5h-3"/>`,
})

/** The contact button of the festival skin. */
export const drawFestiveContact = () => ({
  width: 108,
  height: 108,
  content:
    '<circle cx="54" cy="54" r="50" fill="#d4452f"/>' +
    `<path transform="translate(30 30) scale(2)" fill="none" stroke="#ffe3b0" stroke-width="1.8" ${round} d="M4 14v-2a8 8 0 0 1 16 0v2M4 14h3v5H4zM17 14h3v5h-3zM18.5 19c0 2-2 3-5 3"/>`,
})

/** The mark below the selected brand line. */
export const drawPinIndicator = () => ({
  width: 48,
  height: 16,
  content: `<path fill="none" stroke="#48ce55" stroke-width="6" ${round} d="M4 4q20 16 40 0"/>`,
})

/** A turning shutter. */
export function drawLoading() {
  const blades = [0, 60, 120, 180, 240, 300].map(
    angle => `<path d="M60 20 84 62" transform="rotate(${angle} 60 60)"/>`,
  )
  const turning =
    '<animateTransform attributeName="transform" type="rotate" from="0 60 60" to="360 60 60" dur="3s" repeatCount="indefinite"/>'
  const content = `<g fill="none" stroke="#b9b9b9" stroke-width="4" ${round}><circle cx="60" cy="60" r="40"/>${blades.join('')}${turning}</g>`
  return { width: 120, height: 120, content }
}

/** A sprout and "ZEVA", 174 × 40. Drawn as lines, since a server may lack the font. */
export const drawWordmark = (ink: string) =>
  `<path fill="none" stroke="${ink}" stroke-width="3.5" ${round} d="M18 37V22C8 23 2 18 2 10c10-1 16 4 16 12 0-12 6-19 18-19 0 11-6 18-18 19` +
  'M54 10h19L54 35h19M104 10H87v25h17M87 22h14M115 10l11 25 11-25M148 35l12-25 12 25M152 27h16"/>'

export function drawWatermark(gold = false) {
  const content = `<rect width="230" height="68" rx="34" fill="#fff" opacity=".88"/><g transform="translate(28 14)">${drawWordmark(gold ? '#8a8173' : '#218231')}</g>`
  return { width: 230, height: 68, content }
}

/** The logo on the login pages; "text-logo2" is the gold line's. */
export function drawTextLogo(name: string) {
  const ink = name === 'text-logo2' ? '#8a8173' : '#000'
  const content =
    `<text x="221" y="84" text-anchor="middle" font-family="${fontFamily}" font-size="84" font-weight="700" fill="${ink}">青禾映</text>` +
    `<text x="221" y="128" text-anchor="middle" font-family="${fontFamily}" font-size="22" letter-spacing="14" fill="${ink}">ZEVA STUDIO</text>`
  return { width: 442, height: 144, content }
}
