import { expect, test } from 'vitest'
import { drawnSize, fit, frameOf, regionOf, toCutPhotoData } from './crop'

const photo = { imgW: 450, imgH: 600, tempH: 0, dx: 0, dy: 0 }

test.each([
  ['rounds the scale', '35x45', { tempW: 150, dx: 100 }, { scale: 1.51, left: -151, top: 0 }],
  [
    'is moved by 2 px in a square frame',
    '1x1',
    { tempW: 290, dx: 100, dy: 40 },
    { scale: 1, left: -102, top: -42 },
  ],
  [
    'covers the frame even when the scale is rounded down',
    '35x45',
    { tempW: 450 },
    { scale: 226 / 450, left: 0, top: 0 },
  ],
  ['stays inside the photo', '1x1', { tempW: 290, dx: 160, dy: 310 }, { scale: 1, left: -160, top: -310 }],
])('the suggested crop %s', (_, ratio, suggested, placement) => {
  expect(fit({ ...photo, ...suggested }, ratio)).toEqual(placement)
})

test('the region is in pixels of the full photo, and of the screen when there was no suggestion', () => {
  const frame = frameOf('35x45')
  const suggested = { ...photo, tempW: 450 }
  const whole = toCutPhotoData(fit(suggested, '35x45'), frame, suggested)
  expect(regionOf(whole, 900)).toEqual({ x: 0, y: 0, width: 900, height: 1158 })
  expect(regionOf(toCutPhotoData({ scale: 1, left: 0, top: 0 }, frame), 900)).toEqual({
    x: 0,
    y: 0,
    ...frame,
  })
})

test.each([
  [
    { width: 900, height: 1158 },
    { width: 900, height: 1158 },
  ],
  [
    { width: 6000, height: 8000 },
    { width: 3547, height: 4729 },
  ],
])('a crop of %j pixels is drawn as %j', (region, drawn) => {
  expect(drawnSize(region)).toEqual(drawn)
})
