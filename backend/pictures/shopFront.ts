import { escape } from 'es-toolkit'
import { box, dot, inked, line, pickBy, shape, wash } from './ink'
import { drawBackdrop, framedScene } from './scene'
import { fontFamily } from './title'

const FRONTS = ['#5d7a70', '#8d7458', '#48566b', '#b9795a']
const GLASS = '#fdf8ea'

const plant = (x: number) =>
  `<g transform="translate(${x} 700)">` +
  line('M0-70V-210') +
  shape('M0-110c-56 0-76-40-70-78 46 0 72 30 70 78zM0-140c52-4 70-44 62-82-44 4-66 36-62 82z', '#86ab8b') +
  shape('M0-196c-34-26-30-70 0-96 30 26 34 70 0 96z', '#86ab8b') +
  shape('M-44-76h88L32 0h-64z', '#fff') +
  '</g>'

/** A store front: name over the door, portraits of its brand line in the windows. */
export function drawShopFront(backdrop: string, people: string[], name: string) {
  const paint = pickBy(name, FRONTS)
  const shopWindow = (x: number, seed: string) =>
    box(x, 300, 250, 320, GLASS) +
    line(`M${x + 70} 300v44M${x + 180} 300v44`) +
    framedScene({ backdrop, people: [seed], shape: 'portrait' }, x + 40, 344, 170, 226) +
    box(x + 40, 344, 170, 226, 'none')
  const content =
    drawBackdrop(backdrop, 1200, 800) +
    wash(0.1, box(0, 700, 1200, 100, '#000')) +
    inked(
      6,
      box(190, 130, 820, 570, '#fff'),
      box(166, 110, 868, 140, paint, 10),
      wash(0.08, box(193, 253, 814, 22, '#000')),
      shopWindow(226, people[0]),
      shopWindow(724, people.at(-1)!),
      box(512, 300, 176, 400, paint),
      box(534, 322, 132, 270, GLASS),
      line('M556 420l50-60M566 456l70-84', 'stroke-width="4" opacity=".3"'),
      dot(660, 626, 8, '#fff'),
      box(486, 700, 228, 22, '#fff'),
      line('M40 700H1160'),
      plant(110),
      plant(1090),
    ) +
    `<text x="600" y="204" text-anchor="middle" font-family="${fontFamily}" font-size="64" font-weight="700" letter-spacing="6" fill="#fff">${escape(name)}</text>`
  return { width: 1200, height: 800, content }
}
