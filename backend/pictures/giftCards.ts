import { escape } from 'es-toolkit'
import { box, dot, inked, line, shape } from './ink'
import { drawBackdrop, drawScene } from './scene'
import { fontFamily } from './title'

const CARD = { width: 966, height: 612 }

const write = (words: string, x: number, y: number, size: number, more = '') =>
  `<text x="${x}" y="${y}" font-size="${size}" font-weight="700" font-family="${fontFamily}" stroke="none" ${more}>${escape(words)}</text>`

const card = (ground: string, title: string, colour = '#000') => ({
  ...CARD,
  content:
    `${ground}<g fill="${colour}">${write(title, 56, 150, Math.min(76, 304 / title.length))}` +
    `${write('ZEVA 礼品卡', 58, 210, 30, 'opacity=".6" letter-spacing="3"')}</g>`,
})

function cover(backdrop: string, people: string[], title: string) {
  const { width, height, content } = drawScene({ backdrop, people, shape: 'tile' })
  const photo = `<svg width="${CARD.width}" height="${CARD.height}" viewBox="0 0 ${width} ${height}" preserveAspectRatio="xMaxYMax slice">${content}</svg>`
  return card(photo, title, backdrop === 'red' ? '#fff' : '#000')
}

const ribbon = inked(
  6,
  box(720, -10, 48, 640, '#cbf5cb'),
  box(-10, 400, 990, 48, '#cbf5cb'),
  shape('M744 424c-30-130-170-130-150-46 12 42 90 46 150 46 60 0 138-4 150-46 20-84-120-84-150 46z', '#fff'),
  dot(744, 424, 24, '#48ce55'),
)
const plainCover = () => card(drawBackdrop('cool', CARD.width, CARD.height) + ribbon, '青禾映')

const banner = (words: string) => ({
  width: 500,
  height: 100,
  content:
    line(
      'M24 80c150-10 300-10 452-4',
      'stroke="#cbf5cb" stroke-width="18" stroke-linecap="round" fill="none"',
    ) + write(words, 250, 70, 54, 'text-anchor="middle"'),
})

const flower = {
  width: 120,
  height: 160,
  content: inked(
    4,
    line('M56 70c2 30 10 56 26 82'),
    shape('M68 122c0-22 16-34 38-34 0 22-14 34-38 34z', '#cbf5cb'),
    ...[0, 72, 144, 216, 288].map(
      turn => `<g transform="rotate(${turn} 54 50)">${dot(54, 26, 17, '#fff')}</g>`,
    ),
    dot(54, 50, 13, '#f2d282'),
  ),
}

const hand = (turn: number) => ({
  width: 480,
  height: 360,
  content: `<g transform="scale(2) rotate(${turn} 120 90)">${inked(
    3,
    shape(
      'M98 146c-2-14-10-22-18-34L66 92c-5-9 6-16 13-8l15 16-4-58c0-10 13-11 14-1l4 39V28c0-10 14-10 14 0l2 52 5-46c1-10 14-8 13 2l-3 48 9-32c3-9 14-6 12 4l-8 52c-2 18-9 24-10 38z',
      '#fff',
    ),
    line('M104 106c8 4 12 10 13 18'),
    box(92, 144, 56, 22, '#000', 4),
  )}</g>`,
})

const shareCard = () => ({
  width: 500,
  height: 400,
  content:
    box(0, 0, 500, 400, '#f0fff0') +
    `<svg x="60" y="40" width="380" height="240" viewBox="0 0 ${CARD.width} ${CARD.height}">${plainCover().content}</svg>` +
    inked(4, box(60, 40, 380, 240, 'none', 4)) +
    write('送你一张礼品卡', 250, 350, 40, 'text-anchor="middle"'),
})

/** Covers such as "/giftCover/peach/wan+hao/words.jpg", and the pictures of the giving pages. */
export function drawGiftCard(path: string, name: string) {
  const [, backdrop, people] = path.match(/\/giftCover\/(\w+)\/([^/]+)\//) ?? []
  if (backdrop) return cover(backdrop, people.split('+'), name)
  if (path.endsWith('/giftCard/default-bg.png')) return plainCover()
  if (path.endsWith('/lottie/hand.png')) return hand(-130)
  if (name === 'receive-card-hand') return hand(50)
  if (name === 'given-card-title') return banner('把心意送给TA')
  if (name === 'receive-card-title') return banner('你收到一份心意')
  if (name === 'given-card-flower') return flower
  if (name === 'share-card_mini') return shareCard()
}
