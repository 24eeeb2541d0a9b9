import { range } from 'es-toolkit'
import { box, dot, inked, line, shape } from './ink'
import { drawBackdrop, framedScene } from './scene'
import type { Picture } from './steps'
import { fontFamily } from './title'

const COLOURS = ['#ee7f74', '#f2c14e', '#6fc3a8', '#a893db', '#fff']

/** One frame of looping confetti; `moment` runs from 0 to 1. */
export function withConfetti(photo: Picture, moment: number): Picture {
  const gap = photo.height / 4
  const pieces = range(14).flatMap(column =>
    range(-1, 5).map(row => {
      const y = (row + moment + ((column * 0.618) % 1)) * gap
      const x = ((column + 0.5) * photo.width) / 14 + 10 * Math.sin(y / 40 + column)
      return `<g transform="translate(${x} ${y}) rotate(${y * 2 + column * 50})">${box(-5, -2.5, 10, 5, COLOURS[column % 5], 1)}</g>`
    }),
  )
  return { ...photo, content: photo.content + pieces.join('') }
}

const words = (text: string, x: number, y: number, size: number, colour = '#000') =>
  `<text x="${x}" y="${y}" text-anchor="middle" font-family="${fontFamily}" font-size="${size}" font-weight="700" fill="${colour}" stroke="none">${text}</text>`

const HEART = 'M0 22C-34 0-30-24-13-24-6-24-2-20 0-15 2-20 6-24 13-24 30-24 34 0 0 22z'
const heartAt = (x: number, y: number, scale = 1) =>
  `<g transform="translate(${x} ${y}) scale(${scale})">${shape(HEART, '#ee7f74')}</g>`

/** A round sticker with a drawing and a word on a band. */
const sticker = (text: string, ground: string, ...drawing: string[]) => ({
  width: 120,
  height: 120,
  content:
    inked(3, dot(60, 54, 48, ground), ...drawing, box(8, 84, 104, 32, '#000', 16)) +
    words(text, 60, 107, 20, '#fff'),
})

const print = (backdrop: string, people: string[], x: number, degrees: number) =>
  `<g transform="translate(${x} 60) rotate(${degrees} 110 140)">${inked(3, box(0, 0, 220, 290, '#fff', 4))}` +
  `${framedScene({ backdrop, people, shape: 'portrait' }, 14, 14, 192, 226)}</g>`

const drawings: Record<string, () => Picture> = {
  'album/title': () => ({
    width: 750,
    height: 130,
    content:
      inked(
        3,
        line('M96 112c0-30 4-50 14-66M654 112V72'),
        shape(
          'M100 84C76 84 64 70 62 52c22 0 36 12 38 32zM108 52c0-20 14-32 34-32 0 18-12 32-34 32z',
          '#cbf5cb',
        ),
        ...range(5).map(
          petal => `<g transform="rotate(${petal * 72} 654 56)">${dot(654, 38, 13, '#f3c4bd')}</g>`,
        ),
        dot(654, 56, 9, '#f2d282'),
      ) + words('有照片送给你', 375, 86, 52),
  }),
  'album/avatar': () => ({
    width: 120,
    height: 120,
    content: box(0, 0, 120, 120, '#f0f0f0') + dot(60, 48, 21, '#c4c4cc') + dot(60, 120, 44, '#c4c4cc'),
  }),
  'common/share-photo_mini': () => ({
    width: 500,
    height: 400,
    content:
      drawBackdrop('cool', 500, 400) + print('peach', ['hua'], 40, -8) + print('lilac', ['xiaotang'], 240, 7),
  }),
  'order/couple-member': () => ({
    width: 590,
    height: 300,
    content:
      framedScene({ backdrop: 'blush', people: ['xiaotang', 'hao'], shape: 'landscape' }, 0, 0, 590, 300) +
      inked(3, heartAt(70, 90), heartAt(520, 150, 0.8)),
  }),
  'order/birth-bless': () =>
    sticker(
      '送祝福',
      '#fdf0e7',
      box(34, 50, 52, 32, '#f3c4bd', 6),
      line('M34 62q9 9 17 0 9 9 18 0 8 9 17 0M60 50V36'),
      dot(60, 27, 5, '#f2c14e'),
    ),
  'float/invite': () => sticker('邀好友', '#fdf6f5', heartAt(60, 52)),
  'float/print': () =>
    sticker(
      '送冲印',
      '#f0fff0',
      box(38, 24, 44, 56, '#fff', 3),
      box(44, 30, 32, 34, '#cbf5cb'),
      dot(60, 44, 6, '#fff'),
    ),
}

export function drawPhotoPagePicture(folder: string, name: string) {
  const file = `${folder}/${name}`
  return Object.hasOwn(drawings, file) && drawings[file]()
}
