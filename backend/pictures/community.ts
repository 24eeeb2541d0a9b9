import { escape } from 'es-toolkit'
import { drawEmptyState } from './emptyStates'
import { box, dot, inked, line, shape, wash } from './ink'
import { drawBackdrop, framedScene } from './scene'

const LEVEL_TONES: Record<string, string> = { v1: '#d9f5da', v2: '#ffe3e0', v3: '#ffdccd', v4: '#ead9f9' }

const words = (x: number, y: number, size: number, fill: string, text: string) =>
  `<text x="${x}" y="${y}" font-size="${size}" font-family="sans-serif" font-weight="600" text-anchor="middle" fill="${fill}" stroke="none">${escape(text)}</text>`

/** The default avatar of a level and sex. */
function defaultAvatar(level: string, sex: string) {
  const longHair = sex === 'male' ? '' : shape('M56 92c-4-70 92-70 88 0l6 46H50z', '#000')
  const figure = inked(
    4,
    longHair,
    shape('M36 206c2-44 30-56 64-56s62 12 64 56z', '#fff'),
    dot(100, 96, 40, '#fff'),
    shape('M60 92c-4-58 84-58 80 0-14-4-26-12-32-22-10 12-28 20-48 22z', '#000'),
    line('M86 102v4M114 102v4M90 118c6 6 14 6 20 0'),
  )
  return { width: 200, height: 200, content: box(0, 0, 200, 200, LEVEL_TONES[level]) + figure }
}

/** Prints on a clothes line. */
function ownHead() {
  const prints = (['peach/wan', 'sunny/dan', 'lilac/hua', 'blush/fei'] as const).map((setting, index) => {
    const [backdrop, person] = setting.split('/')
    const print =
      inked(3, box(0, 0, 132, 168, '#fff', 4)) +
      framedScene({ backdrop, people: [person], shape: 'portrait' }, 10, 10, 112, 124) +
      box(58, -16, 16, 30, '#000', 3)
    return `<g transform="translate(${48 + 174 * index} ${[74, 104, 104, 74][index]}) rotate(${[7, 2, -3, -7][index]} 66 0)">${print}</g>`
  })
  return {
    width: 750,
    height: 480,
    content: drawBackdrop('cool', 750, 480) + inked(3, line('M0 34q375 130 750 0')) + prints.join(''),
  }
}

const HEART = 'M240 268c-70-44-110-84-110-130 0-62 84-78 110-18 26-60 110-44 110 18 0 46-40 86-110 130z'
const sprig = inked(
  2.5,
  line('M66 44C44 44 24 34 10 14'),
  shape(
    'M12 17C2 15 2 6 3 3c9 0 12 7 9 14zM28 33c-9 5-17 0-19-4 7-5 15-3 19 4zM46 41c-6 7-15 5-18 2 5-6 12-7 18-2z',
    '#9be89e',
  ),
)

const DRAWINGS: Record<string, () => { width: number; height: number; content: string }> = {
  my_bac: ownHead,
  avater_bac_2: () => ({
    width: 132,
    height: 48,
    content: `${sprig}<g transform="matrix(-1 0 0 1 132 0)">${sprig}</g>`,
  }),
  my_default_content: () => drawEmptyState('photo'),
  my_default_like: () => ({
    width: 480,
    height: 360,
    content:
      wash(1, '<ellipse cx="240" cy="292" rx="168" ry="18" fill="#f1f1f1"/>') +
      inked(6, shape(HEART, '#fff'), line('M160 140c0-16 10-28 24-30M104 84l-20-14M376 84l20-14M240 62V38')),
  }),
  pageError: () => drawEmptyState('fail'),
  share: () => ({
    width: 282,
    height: 126,
    content:
      '<path d="M196 78c34-4 56-26 66-66M244 24l19-14 8 22" fill="none" stroke="#fff" stroke-width="4" stroke-linecap="round" stroke-linejoin="round"/>' +
      words(96, 76, 28, '#fff', '点击右上角') +
      words(96, 114, 28, '#fff', '分享给朋友'),
  }),
  'upload-1': () => ({
    width: 116,
    height: 116,
    content:
      box(0, 0, 116, 116, '#e4f8e5') +
      inked(
        3,
        box(26, 30, 64, 56, '#fff', 6),
        shape('M26 76l20-20 16 16 10-8 18 14v8H26z', '#9be89e'),
        dot(72, 46, 5, '#f2d282'),
      ),
  }),
}

/** A tab of the feed that shows a picture in place of text. */
function tagTab(look: string, name: string) {
  const [ground, ink] = look === 'selected' ? ['#6b4fb3', '#fff'] : ['#efe9fb', '#6b4fb3']
  const content =
    box(0, 0, 352, 112, ground, 56) +
    shape('M76 28q4 24 28 28-24 4-28 28-4-24-28-28 24-4 28-28z', ink) +
    words(204, 73, 48, ink, name)
  return { width: 352, height: 112, content }
}

export function drawCommunityPicture(name: string) {
  const [, level, sex] = name.match(/^(v[1-4])_(\w+)$/) ?? []
  if (level) return defaultAvatar(level, sex)
  const [, look, tag] = name.match(/^tag-(normal|selected)-(.+)$/) ?? []
  if (tag) return tagTab(look, tag)
  return Object.hasOwn(DRAWINGS, name) && DRAWINGS[name]()
}
