// The geometry of a photo behind a frame that it always covers. All lengths are in the frame's pixels.

export interface Size {
  width: number
  height: number
}

/** The photo's size at scale 1, and the frame's size. */
export interface Stage {
  photo: Size
  frame: Size
}

/** The photo's scale, and the position of its top left corner relative to the frame, which is 0 or less. */
export interface Placement {
  scale: number
  left: number
  top: number
}

const minScale = ({ photo, frame }: Stage) => Math.max(frame.width / photo.width, frame.height / photo.height)

/** Corrects a placement that would leave a gap in the frame. */
export function keepCovered(placement: Placement, stage: Stage): Placement {
  const scale = Math.max(placement.scale, minScale(stage))
  const inside = (offset: number, side: keyof Size) =>
    Math.min(0, Math.max(offset, stage.frame[side] - stage.photo[side] * scale)) || 0
  return { scale, left: inside(placement.left, 'width'), top: inside(placement.top, 'height') }
}

/** The initial placement: centred, and just covering the frame. */
export function cover(natural: Size, frame: Size): { photo: Size; placement: Placement } {
  const minimum = minScale({ photo: natural, frame })
  const photo = { width: natural.width * minimum, height: natural.height * minimum }
  const middle = { scale: 1, left: (frame.width - photo.width) / 2, top: (frame.height - photo.height) / 2 }
  return { photo, placement: keepCovered(middle, { photo, frame }) }
}

export const drag = ({ scale, left, top }: Placement, dx: number, dy: number, stage: Stage) =>
  keepCovered({ scale, left: left + dx, top: top + dy }, stage)

/** Zooms around the photo's centre. Refuses a scale that would not cover the frame. */
export function zoom(placement: Placement, step: number, stage: Stage): Placement {
  const { scale, left, top } = placement
  if (scale + step < minScale(stage)) return placement
  const { width, height } = stage.photo
  return keepCovered(
    { scale: scale + step, left: left - (width * step) / 2, top: top - (height * step) / 2 },
    stage,
  )
}

export interface Region extends Size {
  x: number
  y: number
}

/** The visible region in pixels of a file that is `density` times as wide as the photo at scale 1. */
export function sourceRegion({ scale, left, top }: Placement, frame: Size, density: number): Region {
  const pixels = (length: number) => (Math.abs(length) * density) / scale
  return { x: pixels(left), y: pixels(top), width: pixels(frame.width), height: pixels(frame.height) }
}
