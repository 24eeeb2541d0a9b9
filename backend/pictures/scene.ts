import { sortBy } from 'es-toolkit'
import { pickBy } from './ink'
import { drawPerson, isChild, person } from './person'
import { drawTitle } from './title'

/** Light and colour of the paper roll behind the people. */
const backdrops = {
  cool: ['#fafcfb', '#c3d3cd'],
  taupe: ['#f7f5f2', '#b5a996'],
  peach: ['#fdf9f5', '#eec7a3'],
  sunny: ['#fffbee', '#f2d282'],
  lilac: ['#faf8fd', '#c3b6df'],
  blush: ['#fdf6f5', '#e8b7b0'],
  film: ['#f4f5f7', '#9ba5b2'],
  blue: ['#c4e0f6', '#6aa9dd'],
  red: ['#e2574c', '#bf2f2b'],
  white: ['#ffffff', '#eeeff1'],
}

/**
 * `cut`: how much of a person's drawing shows; `tall` and `room`: the largest part of height and width that
 * people take; `middle`: their horizontal centre.
 */
const centred = { tall: 0.86, cut: 1400, room: 0.94, middle: 0.5 }
const besideTitle = { tall: 0.96, cut: 1200, room: 0.5, middle: 0.73 }

const shapes = {
  square: { width: 1000, height: 1000, ...centred },
  portrait: { width: 900, height: 1200, ...centred, cut: 1500 },
  id: { width: 850, height: 1190, ...centred, tall: 0.94, cut: 1200, room: 1.1 },
  wide: { width: 1200, height: 900, ...centred },
  landscape: { width: 1200, height: 800, ...centred },
  tall: { width: 800, height: 1200, ...centred, cut: 1550 },
  strip: { width: 600, height: 1300, ...centred, cut: 1550, room: 1.5 },
  banner: { width: 1200, height: 400, ...besideTitle },
  story: { width: 670, height: 200, ...besideTitle },
  tile: { width: 676, height: 360, ...besideTitle, cut: 1300 },
  // the home page covers the lower part of its banner with a card
  hero: { width: 750, height: 816, tall: 0.8, cut: 1500, room: 0.62, middle: 0.68 },
  avatar: { width: 400, height: 400, ...centred, tall: 0.96, cut: 1120 },
  figure: { width: 540, height: 468, ...centred, tall: 1, cut: 1150 },
}

/** Differences in body height within a group. */
const drops = [0, 110, 30, 90]
const CHILD = { size: 0.84, drop: 330 }
const step = 630

export interface Scene {
  backdrop: string
  people: string[]
  shape: string
  title?: string
}

/** The picture's size, and the top left corner of each person's drawing. */
export function placesIn({ people, shape, title }: Scene) {
  const frame = lookUp(shapes, shape, 'square')
  const { width, height } = frame
  // a title above the people needs space
  const isUnderTitle = title && frame.middle === 0.5
  const tall = (isUnderTitle ? Math.min(frame.tall, title.match(/[-~]/) ? 0.62 : 0.74) : frame.tall) * height
  const group = people.slice(0, drops.length)
  const hasAdults = !group.every(isChild)
  const cut = frame.cut + (hasAdults && group.some(isChild) ? 200 : 0)
  const scale = Math.min(tall / cut, (frame.room * width) / (step * (group.length - 1) + person.width))
  // a group that is small because of the width shows more of the bodies
  const top = height - Math.min(tall, person.waist * scale)

  const places = group.map((seed, index) => {
    const { size, drop } = hasAdults && isChild(seed) ? CHILD : { size: 1, drop: drops[index] }
    const middle = frame.middle * width + (index - (group.length - 1) / 2) * step * scale
    const x = Math.round(middle - person.middle * size * scale)
    return { seed, x, y: Math.round(top + drop * scale), scale: size * scale }
  })
  return { width, height, places }
}

export function drawScene(scene: Scene) {
  const { backdrop, title } = scene
  const { width, height, places } = placesIn(scene)
  const group = places.map(({ seed }) => seed)
  // smaller people in front
  const drawnGroup = sortBy(places, ['y']).map(
    ({ seed, x, y, scale }) =>
      `<g fill="none" transform="translate(${x} ${y}) scale(${scale.toFixed(3)})">${drawPerson(seed, { backdrop, group })}</g>`,
  )

  return {
    width,
    height,
    content:
      drawBackdrop(backdrop, width, height) +
      drawnGroup.join('') +
      (title ? drawTitle(title, width, height, backdrop === 'red') : ''),
  }
}

/** A photo inside another drawing. It covers the box and is cropped at the sides or the foot. */
export function framedScene(scene: Scene, x: number, y: number, width: number, height: number) {
  const photo = drawScene(scene)
  return `<svg x="${x}" y="${y}" width="${width}" height="${height}" viewBox="0 0 ${photo.width} ${photo.height}" preserveAspectRatio="xMidYMin slice" stroke="none">${photo.content}</svg>`
}

export function drawAvatar(seed: string) {
  return drawScene({ backdrop: backdropFor(seed), people: [seed], shape: 'avatar' })
}

export function drawBackdrop(name: string, width: number, height: number): string {
  if (name === 'none') return ''
  const [light, tone] = lookUp(backdrops, name, 'cool')
  return (
    `<radialGradient id="light-${tone.slice(1)}" cx=".28" cy=".08" r="1.1"><stop stop-color="${light}"/><stop offset="1" stop-color="${tone}"/></radialGradient>` +
    `<path fill="url(#light-${tone.slice(1)})" d="M0 0h${width}v${height}H0z"/>`
  )
}

function backdropFor(text: string): string {
  // blue, red and white are reserved for official portraits
  return pickBy(text, ['cool', 'taupe', 'peach', 'sunny', 'lilac', 'blush', 'film'])
}

function lookUp<T extends object>(table: T, name: string, otherwise: keyof T): T[keyof T] {
  return table[Object.hasOwn(table, name) ? (name as keyof T) : otherwise]
}
