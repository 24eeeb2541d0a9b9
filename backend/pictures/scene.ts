import { drawPerson, person } from './person'
import { drawTitle } from './title'

/** The light and the tone of the paper roll behind the people. */
const backdrops = {
  cool: ['#fafcfb', '#c3d3cd'],
  taupe: ['#f7f5f2', '#b5a996'],
  peach: ['#fdf9f5', '#eec7a3'],
  sunny: ['#fffbee', '#f2d282'],
  lilac: ['#faf8fd', '#c3b6df'],
  blush: ['#fdf6f5', '#e8b7b0'],
  film: ['#f4f5f7', '#9ba5b2'],
  blue: ['#f3f8fc', '#8fbce0'],
  red: ['#f9dfda', '#d4685d'],
}

/** People take `tall` of the height and at most `room` of the width, around `middle`, and stand at `ground`. */
const centred = { tall: 0.66, room: 0.92, middle: 0.5, ground: 1 }
const besideTitle = { tall: 0.84, room: 0.48, middle: 0.73, ground: 1 }

const shapes = {
  square: { width: 1000, height: 1000, ...centred },
  portrait: { width: 900, height: 1200, ...centred },
  id: { width: 850, height: 1190, ...centred, tall: 0.74 },
  wide: { width: 1200, height: 900, ...centred },
  landscape: { width: 1200, height: 800, ...centred, tall: 0.7 },
  tall: { width: 800, height: 1200, ...centred },
  banner: { width: 1200, height: 400, ...besideTitle },
  story: { width: 670, height: 200, ...besideTitle },
  tile: { width: 676, height: 360, ...besideTitle },
  // The home page lays a card over the foot of its hero.
  hero: { width: 750, height: 816, tall: 0.61, room: 0.7, middle: 0.64, ground: 0.9 },
  avatar: { width: 400, height: 400, ...centred, tall: 0.8 },
  figure: { width: 540, height: 468, ...centred, tall: 0.94 },
}

/** In a group not everybody is of one height. */
const heights = [1, 0.86, 0.97, 0.9]
const step = 560

interface Scene {
  backdrop: string
  people: string[]
  shape: string
  title?: string
}

export function drawScene({ backdrop, people, shape, title }: Scene) {
  const frame = lookUp(shapes, shape, 'square')
  const { width, height } = frame
  const group = people.slice(0, heights.length)
  const groupWidth = step * (group.length - 1) + person.width
  const scale = Math.min((frame.tall * height) / person.shoulders, (frame.room * width) / groupWidth)

  const drawnGroup = group.map((seed, index) => {
    const size = scale * heights[index]
    const middle = frame.middle * width + (index - (group.length - 1) / 2) * step * scale
    const x = Math.round(middle - person.middle * size)
    const y = Math.round(frame.ground * height - person.shoulders * size)
    return `<g fill="none" transform="translate(${x} ${y}) scale(${size.toFixed(3)})">${drawPerson(seed)}</g>`
  })

  return {
    width,
    height,
    content:
      drawBackdrop(backdrop, width, height) +
      drawnGroup.join('') +
      (title ? drawTitle(title, width, height) : ''),
  }
}

export function drawAvatar(seed: string) {
  return drawScene({ backdrop: backdropFor(seed), people: [seed], shape: 'avatar' })
}

/** A picture for a text that describes none: always the same one. */
export function drawSceneFor(text: string) {
  return drawScene({ backdrop: backdropFor(text), people: [text], shape: 'square' })
}

function drawBackdrop(name: string, width: number, height: number): string {
  if (name === 'none') return ''
  const [light, tone] = lookUp(backdrops, name, 'cool')
  return (
    `<radialGradient id="light" cx=".28" cy=".08" r="1.1"><stop stop-color="${light}"/><stop offset="1" stop-color="${tone}"/></radialGradient>` +
    `<path fill="url(#light)" d="M0 0h${width}v${height}H0z"/>` +
    `<ellipse cx="${width / 2}" cy="${height}" rx="${width}" ry="${height / 15}" opacity=".07"/>`
  )
}

function backdropFor(text: string): string {
  const names = Object.keys(backdrops)
  const sum = [...text].reduce((total, letter) => total + letter.codePointAt(0)!, 0)
  return names[sum % names.length]
}

function lookUp<T extends object>(table: T, name: string, otherwise: keyof T): T[keyof T] {
  return table[Object.hasOwn(table, name) ? (name as keyof T) : otherwise]
}
