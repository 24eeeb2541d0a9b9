import { expect, test } from 'vitest'
import { cover, drag, sourceRegion, zoom } from './crop'

const stage = { photo: { width: 400, height: 600 }, frame: { width: 200, height: 300 } }
const start = { scale: 1, left: -50, top: -100 }

test.each([
  ['follows the finger', 20, -30, { left: -30, top: -130 }],
  ['stops at the top left corner', 500, 500, { left: 0, top: 0 }],
  ['stops at the bottom right corner', -500, -500, { left: -200, top: -300 }],
])('a drag %s', (_, dx, dy, place) => {
  expect(drag(start, dx, dy, stage)).toEqual({ scale: 1, ...place })
})

test.each([
  ['enlarges the photo around its centre', 0.5, { scale: 1.5, left: -150, top: -250 }],
  ['shrinks the photo without a gap', -0.5, { scale: 0.5, left: 0, top: 0 }],
  ['is ignored if the photo would not cover the frame', -0.51, start],
])('a zoom %s', (_, step, placement) => {
  expect(zoom(start, step, stage)).toEqual(placement)
})

test('the region is in pixels of the file', () => {
  const region = sourceRegion({ ...start, scale: 0.8 }, stage.frame, 2)
  expect(region).toEqual({ x: 125, y: 250, width: 500, height: 750 })
})

test('a square frame initially shows the central square of a photo', () => {
  const frame = { width: 300, height: 300 }
  const { photo, placement } = cover({ width: 4000, height: 3000 }, frame)
  expect(sourceRegion(placement, frame, 4000 / photo.width)).toEqual({
    x: 500,
    y: 0,
    width: 3000,
    height: 3000,
  })
})
