import { round2 } from '@/core/money'
import { keepCovered, type Placement, type Size, sourceRegion } from '@/ui/crop'

export type CutType = 'visa' | 'identification' | 'marriage'

/** The frame on the screen in px, by print size in mm. */
const CUT_SIZE: Record<string, Size> = {
  '25x35': { width: 208, height: 291 },
  '22x32': { width: 200, height: 291 },
  '1x1': { width: 290, height: 290 },
  '30x40': { width: 217, height: 291 },
  '33x48': { width: 200, height: 291 },
  '35x40': { width: 254, height: 291 },
  '35x45': { width: 226, height: 291 },
  '35x50': { width: 202, height: 291 },
  '35x53': { width: 193, height: 291 },
  '40x50': { width: 233, height: 291 },
  '40x60': { width: 193, height: 291 },
  '53x35': { width: 375, height: 248 },
  '60x40': { width: 375, height: 250 },
}

export const frameOf = (ratio: string) => CUT_SIZE[Object.hasOwn(CUT_SIZE, ratio) ? ratio : '1x1']

/** Print sizes below one heading. */
export interface SizeBlock {
  title: string
  type: CutType
  tags: { name: string; ratio: string }[]
}

/** The selected photo and print size. */
export interface CutChoice {
  img: string
  thumbImg: string
  path: string
  ratio: string
  ratioName: string
  photoType: CutType
}

/** The suggested crop: the photo's size, and size and corner of the crop, in the service's own unit. */
export interface Fit {
  imgW: number
  imgH: number
  tempW: number
  tempH: number
  dx: number
  dy: number
}

/** The photo's placement that shows the suggested crop in the frame. */
export function fit({ imgW, imgH, tempW, dx, dy }: Fit, ratio: string): Placement {
  const stage = { photo: { width: imgW, height: imgH }, frame: frameOf(ratio) }
  // rounding can make the photo smaller than the frame
  const { scale } = keepCovered({ scale: round2(stage.frame.width / tempW), left: 0, top: 0 }, stage)
  const inset = ratio === '1x1' ? 2 : 0
  return keepCovered({ scale, left: -dx * scale - inset, top: -dy * scale - inset }, stage)
}

/**
 * A confirmed crop in the format of the crop page on the web site. Without a suggestion, the first three
 * fields are absent.
 */
export interface CutPhotoData extends Placement {
  imgw?: number
  temw?: number
  temh?: number
  initWidth: number
  initHeight: number
}

export const toCutPhotoData = (
  { scale, left, top }: Placement,
  frame: Size,
  suggested?: Fit,
): CutPhotoData => ({
  imgw: suggested?.imgW,
  temw: suggested?.tempW,
  temh: suggested?.tempH,
  initWidth: frame.width,
  initHeight: frame.height,
  scale,
  left,
  top,
})

/** Safari on iOS leaves larger canvases blank. */
const MOST_PIXELS = 4096 * 4096

/** The crop's size, reduced to what a phone can draw. */
export function drawnSize({ width, height }: Size): Size {
  const scale = Math.min(1, Math.sqrt(MOST_PIXELS / (width * height)))
  return { width: Math.floor(width * scale), height: Math.floor(height * scale) }
}

/** The crop in pixels of the full photo. */
export function regionOf(crop: CutPhotoData, photoWidth: number) {
  const frame = { width: crop.initWidth, height: crop.initHeight }
  const { x, y, width, height } = sourceRegion(crop, frame, photoWidth / (crop.imgw ?? photoWidth))
  // tolerates rounding errors such as 899.9999999
  const whole = (length: number) => Math.floor(length + 1e-6)
  return { x: whole(x), y: whole(y), width: whole(width), height: whole(height) }
}
