import { expect, test } from 'vitest'
import { drawPicture, pictureSize, UnknownPicture } from '.'

const sizeOf = (svg: string) =>
  svg
    .match(/width="(\d+)" height="(\d+)"/)!
    .slice(1)
    .map(Number)
const facesOf = (svg: string) => svg.match(/<g transform="translate\(10 -60\)">.*?<\/g>/g)

test.each([
  ['', 900, 1200],
  ['imageView2/2/w/300', 300, 400],
  ['imageView2/2/h/300/format/webp', 225, 300],
  ['imageView2/2/w/300/h/300', 225, 300],
  ['imageView2/3/w/300/h/300', 300, 400],
  ['imageView2/2/w/5000', 900, 1200],
  ['imageMogr2/auto-orient%7CimageView2/2/w/300%7Cwatermark/1/image/aGk=/w/7', 300, 400],
  ['imageMogr2/thumbnail/750', 750, 1000],
  [
    'imageMogr2/auto-orient/thumbnail/1000x1000%7CimageMogr2/extent/810x1060/background/I2ZmZmZmZg',
    810,
    1060,
  ],
  ['watermark/2/text/aGk=|imageView2/2/w/300', 300, 400],
])('"%s" fits a portrait into %i × %i', (query, width, height) => {
  expect(sizeOf(drawPicture('/scene/blue/lin/portrait.jpg', query))).toEqual([width, height])
})

test('the same seed draws the same person, alone and in a group', () => {
  const [lin] = facesOf(drawPicture('/scene/blue/lin/id.jpg'))!
  expect(facesOf(drawPicture('/scene/peach/an+lin+bo/wide.jpg'))).toContain(lin)
  expect(facesOf(drawPicture('/scene/blue/an/id.jpg'))).not.toContain(lin)
})

test('a title in the address is escaped', () => {
  const title = encodeURIComponent('妈妈 & 我-<script>~满 3.5 折')
  const svg = drawPicture(`/scene/cool/mei/banner/${title}.jpg`)
  for (const line of ['妈妈 &amp; 我', '&lt;script&gt;', '满 3.5 折'])
    expect(svg).toContain(`>${line}</text>`)
})

test.each([
  '',
  '/',
  '/brand/logo.png',
  '/%E0%A4%A',
  '/tabbar/constructor.png',
  '/colorIcon/constructor.png',
  '/thing/constructor/cool/lin/photo.jpg',
])('an unknown picture is an error: "%s"', path => expect(() => drawPicture(path)).toThrow(UnknownPicture))

test.each([
  '/scene/constructor/+/toString.jpg',
  '/lottie/.png',
  '/avatar/',
  '/thing/shop/constructor/+/.jpg',
])('an unusual path always draws the same picture: "%s"', path => {
  const svg = drawPicture(path)
  expect(svg).toBe(drawPicture(path))
  expect(svg).not.toMatch(/NaN|undefined|Infinity/)
  expect(sizeOf(svg)).toEqual(Object.values(pictureSize(path)))
})
