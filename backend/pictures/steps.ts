import { box } from './ink'
import { drawWatermark } from './lineDrawings'

export interface Picture {
  width: number
  height: number
  content: string
}

/** The SVG stretches with its box, as a photo would, so that a missing `object-fit` shows. */
export const toSvg = ({ width, height, content }: Picture, scale = 1) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="${Math.round(width * scale)}" height="${Math.round(height * scale)}"` +
  ` viewBox="0 0 ${width} ${height}" preserveAspectRatio="none">${content}</svg>`

/** Applies the image service's query: steps separated by "|", their parts by "/". */
export const applySteps = (picture: Picture, query: string) =>
  query.split(/%7C|\|/i).reduce(applyStep, picture)

const LARGEST_SIDE = 4000

function applyStep(picture: Picture, step: string): Picture {
  const [name, ...words] = step.split('/')
  const valueOf = (word: string) => (words.includes(word) ? (words[words.indexOf(word) + 1] ?? '') : '')
  const sides = (word: string) =>
    valueOf(word)
      .split('x')
      .map(side => Math.min(Number(side), LARGEST_SIDE))

  if (name === 'imageView2') {
    const [width, height] = [Number(valueOf('w')), Number(valueOf('h'))]
    if (words[0] === '2') return resized(picture, Math.min(1, scaleInto(picture, width, height)))
    if (words[0] === '3')
      return resized(picture, Math.min(1, Math.max(width / picture.width, height / picture.height)))
  }
  if (name === 'watermark')
    return withMark(
      picture,
      decoded(valueOf('image')),
      Number(valueOf('dx')) || 0,
      Number(valueOf('dy')) || 0,
    )
  if (name !== 'imageMogr2') return picture

  const [width, height] = sides('thumbnail')
  const fitted = width || height ? resized(picture, scaleInto(picture, width, height)) : picture
  const [outerWidth, outerHeight] = sides('extent')
  return outerWidth && outerHeight
    ? extended(fitted, outerWidth, outerHeight, decoded(valueOf('background')))
    : fitted
}

const decoded = (word: string) => Buffer.from(word, 'base64url').toString()

const scaleInto = (picture: Picture, width: number, height: number) =>
  Math.min((width || Infinity) / picture.width, (height || Infinity) / picture.height)

export const resized = (picture: Picture, scale: number): Picture => ({
  width: Math.round(picture.width * scale),
  height: Math.round(picture.height * scale),
  content: toSvg(picture, scale),
})

const placed = (picture: Picture, x: number, y: number) =>
  `<g transform="translate(${x} ${y})">${toSvg(picture)}</g>`

/** Only supports watermarks at the foot, which is all that the app asks for. */
function withMark(picture: Picture, address: string, dx: number, dy: number) {
  const mark = drawWatermark(address.includes('gold'))
  const [x, y] = [(picture.width - mark.width) / 2 + dx, picture.height - mark.height - dy]
  return { ...picture, content: picture.content + placed(mark, x, y) }
}

function extended(picture: Picture, width: number, height: number, colour: string) {
  const ground = box(0, 0, width, height, /^#[\da-f]{6}$/i.test(colour) ? colour : '#fff')
  return {
    width,
    height,
    content: ground + placed(picture, (width - picture.width) / 2, (height - picture.height) / 2),
  }
}
