// A photo behind a frame that it always covers. Lengths are the frame's pixels.

export interface Size {
  width: number
  height: number
}

/** The photo's size at scale 1, and the frame's. */
export interface Stage {
  photo: Size
  frame: Size
}

/** How large the photo is, and where its top left corner lies from that of the frame: 0 or less. */
export interface Placement {
  scale: number
  left: number
  top: number
}

const leastScale = ({ photo, frame }: Stage) =>
  Math.max(frame.width / photo.width, frame.height / photo.height)

/** The nearest placement that leaves no gap in the frame. */
export function hold(placement: Placement, stage: Stage): Placement {
  const scale = Math.max(placement.scale, leastScale(stage))
  const inside = (offset: number, side: keyof Size) =>
    Math.min(0, Math.max(offset, stage.frame[side] - stage.photo[side] * scale)) || 0
  return { scale, left: inside(placement.left, 'width'), top: inside(placement.top, 'height') }
}

/** A start for any photo: in the middle of the frame, which it just covers at scale 1. */
export function cover(natural: Size, frame: Size): { photo: Size; placement: Placement } {
  const least = leastScale({ photo: natural, frame })
  const photo = { width: natural.width * least, height: natural.height * least }
  const middle = { scale: 1, left: (frame.width - photo.width) / 2, top: (frame.height - photo.height) / 2 }
  return { photo, placement: hold(middle, { photo, frame }) }
}

export const drag = ({ scale, left, top }: Placement, dx: number, dy: number, stage: Stage) =>
  hold({ scale, left: left + dx, top: top + dy }, stage)

/** Adds to the scale, about the photo's middle. A step after which it would not cover the frame is refused. */
export function zoom(placement: Placement, step: number, stage: Stage): Placement {
  const { scale, left, top } = placement
  if (scale + step < leastScale(stage)) return placement
  const { width, height } = stage.photo
  return hold({ scale: scale + step, left: left - (width * step) / 2, top: top - (height * step) / 2 }, stage)
}

export interface Region extends Size {
  x: number
  y: number
}

/** What the frame shows, in the pixels of a file that is `density` times as wide as the photo at scale 1. */
export function sourceRegion({ scale, left, top }: Placement, frame: Size, density: number): Region {
  const pixels = (length: number) => (Math.abs(length) * density) / scale
  return { x: pixels(left), y: pixels(top), width: pixels(frame.width), height: pixels(frame.height) }
}
