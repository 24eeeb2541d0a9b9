import { fontFamily } from './title'

const round = 'stroke-linecap="round" stroke-linejoin="round"'

const tabIcons = new Map([
  ['home', 'M4 10.5 12 3.5l8 7V20h-5v-5.5H9V20H4z'],
  ['product', 'M4 4h6.5v6.5H4zM13.5 4H20v6.5h-6.5zM4 13.5h6.5V20H4zM13.5 13.5H20V20h-6.5z'],
  ['order', 'M5.5 3h13v18l-3.2-2.3L12 21l-3.3-2.3L5.5 21zM9.5 8.5h5M9.5 12.5h5'],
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

const emptyStates = {
  search:
    '<path fill="#000" d="M148 121l9-8 32 30c6 6-3 16-10 10z"/><circle cx="115" cy="80" r="46" fill="#fff"/>' +
    '<path d="M97 72c3-4 9-4 12 0M126 72c3-4 9-4 12 0M117 76c4 7 5 12-2 13M103 99c9 7 20 6 28-2"/>',
  order:
    '<path fill="#fff" d="M82 27c26-3 52-4 78-3 1 38 1 77-1 116l-13-9-13 10-13-10-13 10-13-10-11 9c-2-38-2-76-1-113z"/>' +
    '<path fill="#000" d="M108 18l26-1 1 15-26 1z"/><path d="M97 55h28M97 73c16-1 31-1 47-1M97 91c16-1 31-1 47-1M97 109h17"/>',
  network:
    '<path d="M14 118c20 14 40 8 46-8 4-13 8-20 22-20M226 60c-20-12-38-6-44 8-4 12-12 18-24 19M108 83h11M108 97h11"/>' +
    '<path fill="#000" d="M82 72c18-2 26 6 26 18s-10 20-26 18z"/><path fill="#fff" d="M158 69c-18-2-27 6-27 18s10 20 27 18z"/>' +
    '<path d="M120 60l-5-12M131 58l3-13M112 118l-4 11M125 119l2 12"/>',
  photo:
    '<path fill="#fff" d="M73 26c31-3 62-3 93-1 2 40 2 80 0 119-31 2-62 2-92 0-2-39-2-79-1-118z"/>' +
    '<path d="M84 38c24-2 48-2 71-1 1 24 1 47 0 71-24 1-47 1-71 0-1-23-1-47 0-70z"/><path fill="#000" d="M104 20l31-3 1 10-31 3z"/>' +
    '<path stroke-dasharray="5 7" d="M97 107c1-12 9-17 15-19-13-9-9-34 8-34s21 25 8 34c7 2 14 8 15 19"/>',
  stool:
    '<path fill="#000" d="M80 74c0-14 80-14 80 0s-80 14-80 0z"/>' +
    '<path d="M92 84c-3 20-8 40-14 61M148 84c3 20 8 40 14 61M112 87c-1 14-3 28-5 42M128 87c1 14 3 28 5 42M85 119c23 4 47 4 70 0"/>',
}

/** "no-order" and "order" show the same receipt; what has no drawing of its own shows the empty studio stool. */
export function drawEmptyState(name: string) {
  const drawn = Object.entries(emptyStates).find(([subject]) => name.includes(subject))
  const lines = drawn?.[1] ?? emptyStates.stool
  const content =
    '<g transform="scale(2)"><ellipse cx="120" cy="146" rx="84" ry="9" fill="#f1f1f1"/>' +
    `<g fill="none" stroke="#000" stroke-width="3" ${round}>${lines}</g></g>`
  return { width: 480, height: 360, content }
}

/** A shutter that turns. */
export function drawLoading() {
  const blades = [0, 60, 120, 180, 240, 300].map(
    angle => `<path d="M60 20 84 62" transform="rotate(${angle} 60 60)"/>`,
  )
  const turning =
    '<animateTransform attributeName="transform" type="rotate" from="0 60 60" to="360 60 60" dur="3s" repeatCount="indefinite"/>'
  const content = `<g fill="none" stroke="#b9b9b9" stroke-width="4" ${round}><circle cx="60" cy="60" r="40"/>${blades.join('')}${turning}</g>`
  return { width: 120, height: 120, content }
}

export function drawWatermark() {
  const content = `<text x="150" y="66" text-anchor="middle" font-family="${fontFamily}" font-size="48" letter-spacing="12" fill="#fff" opacity=".6">青禾映</text>`
  return { width: 300, height: 100, content }
}
