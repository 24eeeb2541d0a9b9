import { range } from 'es-toolkit'
import { type PosterName, POSTERS } from '../data/posters'
import { box, dot, line, shape } from './ink'
import { drawWordmark } from './lineDrawings'

/** The photo's box on a poster. */
interface Window {
  left: number
  top: number
  right: number
  bottom: number
}

const stroke = (colour: string, width: number, ...parts: string[]) =>
  `<g fill="none" stroke="${colour}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round">${parts.join('')}</g>`
const at = (x: number, y: number, degrees: number, scale: number, part: string) =>
  `<g transform="translate(${x} ${y}) rotate(${degrees}) scale(${scale})">${part}</g>`

const outline = ({ left, top, right, bottom }: Window, gap = 0) =>
  `M${left - gap} ${top - gap}H${right + gap}V${bottom + gap}H${left - gap}z`
const signature = (middle: number, y: number, colour: string) =>
  at(middle - 26, y, 0, 0.3, drawWordmark(colour))

const LEAF = 'M0 0C4-11 16-14 27-13 25-2 13 5 0 0z'
/** Drawn upwards from its origin. */
const SPRIG = stroke(
  '#2f5d3a',
  1.2,
  line('M0 0C2-30 2-60 0-92'),
  ...range(7).map(step =>
    at(
      1,
      -16 - step * 12,
      step % 2 ? -140 : 0,
      1 - step * 0.05,
      shape(LEAF, step % 3 ? '#a9d3a4' : '#6fb276'),
    ),
  ),
  at(0, -92, -65, 0.7, shape(LEAF, '#a9d3a4')),
)
const blossom = (colour: string) =>
  stroke(
    '#2f5d3a',
    1,
    ...range(5).map(petal => at(0, 0, petal * 72, 1, dot(0, -8, 6.5, colour))),
    dot(0, 0, 4, '#f2d282'),
  )
const balloon = (colour: string) =>
  stroke(
    '#7a3b2e',
    1.2,
    line('M0 28c-8 16 8 26-2 46'),
    shape('M0-26C26-26 26 12 0 25-26 12-26-26 0-26zM0 25l4 5h-8z', colour),
    line('M-12-8q1-9 8-11', 'stroke="#fff" stroke-width="2.5"'),
  )
const STAR = shape('M0-8Q1-1 8 0 1 1 0 8-1 1-8 0-1-1 0-8z', '#e9dcc0')
const TAPE = `<g opacity=".85">${shape('M-42-11h84l-3 5 3 6-3 6 3 5h-84l3-5-3-6 3-6z', '#eec7a3')}</g>`
const FLAG_COLOURS = ['#ee7f74', '#f2d282', '#9fd0c0', '#c3b6df']

/** Paper colour and decoration of each poster. */
const designs: Record<PosterName, [paper: string, draw: (window: Window) => string[]]> = {
  sprig: [
    '#f4f7ee',
    window => [
      stroke('#2f5d3a', 0.8, line(outline(window, 7))),
      at(24, 470, 8, 1.1, SPRIG),
      at(352, 18, -168, 1, SPRIG),
      signature(187, 528, '#6f9a76'),
    ],
  ],
  instant: [
    '#fffdf8',
    window => [
      stroke('#e8e2d4', 1, line(outline(window, 0.5))),
      at(52, 44, -32, 1, TAPE),
      at(326, 436, -32, 1, TAPE),
      signature(74, 528, '#b5a996'),
    ],
  ],
  party: [
    '#fdf0e7',
    window => [
      stroke('#fff', 6, line(outline(window, 3))),
      stroke(
        '#7a3b2e',
        1,
        line('M0 12Q187 62 375 12'),
        ...range(9).map(flag =>
          at(
            27 + flag * 40,
            37 - 1.14 * (flag - 4) ** 2,
            (4 - flag) * 3.3,
            1,
            shape('M-14 0h28L0 28z', FLAG_COLOURS[flag % 4]),
          ),
        ),
      ),
      at(30, 420, -10, 1.1, balloon('#ee7f74')),
      at(50, 462, 6, 0.8, balloon('#f2d282')),
      at(344, 440, 10, 1, balloon('#9fd0c0')),
      signature(187, 530, '#d09a86'),
    ],
  ],
  gallery: [
    '#fff',
    window => [
      stroke('#16161a', 1.5, line(outline(window, 12))),
      at(135, 484, 0, 0.6, drawWordmark('#16161a')),
    ],
  ],
  night: [
    '#1d2433',
    window => [
      stroke('#e9dcc0', 0.8, line(outline(window, 6)), line('M38 496h60')),
      shape('M318 468a24 24 0 1 0 20 38 21 21 0 0 1-20-38z', '#e9dcc0'),
      at(268, 482, 0, 0.9, STAR),
      at(246, 514, 0, 0.55, STAR),
      at(342, 474, 0, 0.5, STAR),
      signature(64, 512, '#e9dcc0'),
    ],
  ],
  postcard: [
    '#fbf7ee',
    window => [
      line('M0 0h500v460H0z', 'fill="none" stroke="#d4685d" stroke-width="20" stroke-dasharray="20 44"'),
      line(
        'M0 0h500v460H0z',
        'fill="none" stroke="#5b82ab" stroke-width="20" stroke-dasharray="20 44" stroke-dashoffset="32"',
      ),
      stroke('#fff', 6, line(outline(window, 3))),
      at(
        430,
        398,
        6,
        1,
        stroke('#34506b', 1, box(-26, -32, 52, 64, '#fff'), box(-21, -27, 42, 54, '#eaf3e4')),
      ),
      at(428, 421, 6, 0.42, SPRIG),
    ],
  ],
  garden: [
    '#fdf6f2',
    window => [
      stroke('#e8b7b0', 1, line(outline(window, 7))),
      at(26, 384, 6, 1.1, SPRIG),
      at(474, 384, -6, 1.1, SPRIG),
      at(30, 386, 0, 1.2, blossom('#f3c4bd')),
      at(470, 386, 20, 1.2, blossom('#fff')),
      at(462, 36, 0, 1, blossom('#f3c4bd')),
      signature(250, 432, '#c99a92'),
    ],
  ],
  film: [
    '#17171a',
    () => [
      ...range(14).flatMap(hole => [16, 420].map(y => box(13 + hole * 35, y, 18, 24, '#f4f1ea', 4))),
      signature(68, 388, '#f2b04e'),
      shape('M446 388l14 6-14 6z', '#f2b04e'),
    ],
  ],
}

/** A template with a transparent window for the photo; in thumbnails the window is grey. */
export function drawPosterTemplate(name: string, { asThumb = false } = {}) {
  if (!Object.hasOwn(POSTERS, name)) return
  const { width, height, imgWidth, imgHeight, imgToTop: top } = POSTERS[name as PosterName]
  const left = (width - imgWidth) / 2
  const window = { left, top, right: left + imgWidth, bottom: top + imgHeight }
  const [paper, draw] = designs[name as PosterName]
  const content =
    (asThumb ? box(0, 0, width, height, '#dfe3e2') : '') +
    `<path fill-rule="evenodd" fill="${paper}" d="M0 0h${width}v${height}H0z${outline(window)}"/>` +
    draw(window).join('')
  return { width, height, content }
}
