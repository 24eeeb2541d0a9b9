import { frameOf } from '../../src/studio/photo/crop'
import type { Size } from '../../src/ui/crop'
import { dot, inked, line } from './ink'
import { drawPerson } from './person'
import { drawBackdrop, placesIn, type Scene } from './scene'

/** In the units of a person's drawing: the visible height, and the middle of the head. */
const SHOWN = 1150
const HEAD = 485

/** A landscape frame is for two people. */
const isForTwo = ({ width, height }: Size) => width > height
const SECOND = { x: 630, y: 110 }

const HEAD_AND_SHOULDERS =
  'M485 115C690 115 790 270 790 450S670 775 500 775 185 640 185 450 290 115 485 115z' +
  'M30 1150C50 950 110 880 320 800M650 800C840 880 900 950 915 1150'

const dashed = (colour: string, width: number, path: string) =>
  line(
    path,
    `fill="none" stroke="${colour}" stroke-width="${width}" stroke-dasharray="26 22" stroke-linecap="round"`,
  )

function inFrame(frame: Size, content: string) {
  const scale = frame.height / SHOWN
  const middle = HEAD + (isForTwo(frame) ? SECOND.x / 2 : 0)
  return `<g transform="translate(${frame.width / 2} 0) scale(${scale}) translate(${-middle} 0)">${content}</g>`
}

/** A mask with a hole for head and shoulders. */
function drawFrame(frame: Size) {
  const one = dashed('#fff', 15, HEAD_AND_SHOULDERS) + dashed('#e63b3c', 7, HEAD_AND_SHOULDERS)
  const second = isForTwo(frame) ? `<g transform="translate(${SECOND.x} ${SECOND.y})">${one}</g>` : ''
  return { ...frame, content: inFrame(frame, one + second) }
}

/** The crop that puts the first heads into the frame's dashes, within the limits of the photo. */
export function suggestCrop(scene: Scene, frame: Size) {
  const { width, height, places } = placesIn(scene)
  const [first, second = first] = places
  const middles = (isForTwo(frame) ? [first, second] : [first, first]).map(({ x, scale }) => x + HEAD * scale)
  const pixels = Math.min((SHOWN * first.scale) / frame.height, width / frame.width, height / frame.height)
  const crop = { width: frame.width * pixels, height: frame.height * pixels }
  const within = (place: number, most: number) => Math.max(0, Math.min(place, most))
  return {
    ...crop,
    x: within((middles[0] + middles[1] - crop.width) / 2, width - crop.width),
    y: within(first.y, height - crop.height),
  }
}

/** A fingertip with an arrow for the direction of the gesture. */
const FINGER = inked(5, dot(34, 40, 28, '#cbf5cb'), line('M74 40h30M92 26l14 14-14 14'))

/** The frame of a size such as "35x45", and the pictures of the guide. */
export function drawCropPicture(name: string) {
  const frame = frameOf(/^\d+x\d+$/.test(name) ? name : '35x45')
  const figure = () =>
    inFrame(frame, `<g fill="none">${drawPerson('hua', { backdrop: 'white', group: ['hua'] })}</g>`)
  if (name === 'right_hand') return { width: 110, height: 80, content: FINGER }
  if (name === 'left_hand')
    return { width: 110, height: 80, content: `<g transform="matrix(-1 0 0 1 110 0)">${FINGER}</g>` }
  if (name === 'girl') return { ...frame, content: figure() }
  if (name === 'example')
    return {
      ...frame,
      content: drawBackdrop('blue', frame.width, frame.height) + figure() + drawFrame(frame).content,
    }
  return drawFrame(frame)
}
