import { dot, inked, line, pickBy, shape, wash } from './ink'

// Origin: the middle of the neck, where it meets the shoulders. Clothes reach below every frame.

const WHITE = '#fff'
const CREAM = '#f7f0e1'

const mirrored = (part: string) => `${part}<g transform="scale(-1 1)">${part}</g>`

/** From the left of the neck around the body to the right; the neckline closes the path. */
const BODY =
  'M-134 0C-180 26-272 60-332 106-398 152-412 300-428 470L-470 1400H470L428 470C412 300 398 152 332 106 272 56 190 16 134 0'
const ROUND_NECK = 'C126 128-126 128-134 0Z'
const V_NECK = 'C120 70 70 150 14 226-56 150-120 70-134 0Z'

/** The light comes from the upper left. */
const SHADE = wash(
  0.09,
  shape(
    'M332 106C398 152 412 300 428 470L470 1400H250C262 900 250 560 286 400 330 320 352 200 332 106Z',
    '#000',
  ),
)
const ARMS = mirrored(line('M-282 350C-292 520-296 900-304 1400M-282 420c14-26 26-42 44-58'))

const top = (colour: string, neckline: string, pattern = '') =>
  shape(BODY + neckline, colour) + pattern + SHADE + ARMS
const buttons = (from: number, fill = WHITE) =>
  `<g stroke-width="6">${[0, 1, 2, 3, 4].map(index => dot(16, from + index * 150, 13, fill)).join('')}</g>`
const ribbing = (colour: string) =>
  shape(`M-134 0C-126 128 126 128 134 0L172 14C156 178-156 178-172 16Z`, colour)

const COLLAR =
  shape('M-134-14C-112 56-50 104 14 132L-74 204C-124 156-164 96-176 30Z', WHITE) +
  shape('M134-14C120 56 70 104 14 132L92 198C134 150 166 92 174 30Z', WHITE)

const sweater = (colour: string) =>
  top(colour, ROUND_NECK) +
  ribbing(colour) +
  mirrored(line('M-340 124c26 60 46 140 56 226', 'stroke-width="6"'))

const striped = (colour: string) => {
  const stripes = [0, 1, 2, 3, 4, 5, 6, 7, 8].map(index => {
    const half = index ? 402 + index * 7 : 384
    return `M${-half} ${205 + index * 112}q${half} 56 ${2 * half} 0`
  })
  const pattern = line(stripes.join(''), `stroke="${colour}" stroke-width="40" stroke-linecap="butt"`)
  return top(WHITE, ROUND_NECK, pattern) + line(BODY) + ribbing(colour)
}

const turtleneck = (colour: string) =>
  top(colour, ROUND_NECK) +
  shape('M-132-34C-80 26 70 34 132-16L148 70C90 146-90 146-152 62Z', colour) +
  line('M-88 22l-8 62M-30 38l-2 64M34 40l2 62M92 26l6 56', 'stroke-width="6" opacity=".5"')

const shirt = (colour: string) =>
  top(colour, 'C120 56 70 104 14 132-50 104-112 56-134 0Z') +
  line('M-20 170V1400', 'stroke-width="6"') +
  buttons(260) +
  COLLAR

const blouse = (colour: string) =>
  top(colour, ROUND_NECK) +
  buttons(250) +
  mirrored(shape('M-134-4C-122 66-60 98 0 98-4 214-214 206-184 34Z', WHITE))

const jacket = (colour: string, under: string) =>
  under +
  mirrored(
    shape(
      'M-146 0C-196 20-272 52-340 100-402 146-412 300-428 470L-470 1400H0V560C-70 420-140 220-146 0Z',
      colour,
    ),
  ) +
  SHADE +
  ARMS
const LAPELS = mirrored(line('M-186 20-236 190-178 222-214 270 0 560'))

const blazer = (colour: string) => jacket(colour, top('#e9eef3', V_NECK)) + LAPELS + dot(30, 640, 12, '#000')

const suit = (colour: string) =>
  jacket(
    colour,
    top(WHITE, ROUND_NECK) +
      shape('M-14 190h52l30 260-62 130-52-130zM14 126l42 32-18 40h-52l-16-40z', '#b5554b'),
  ) +
  LAPELS +
  COLLAR

const cardigan = (colour: string) =>
  jacket(colour, top(CREAM, ROUND_NECK)) +
  mirrored(line('M-198 26C-182 240-110 440-44 580V1400', 'stroke-width="6"')) +
  `<g transform="translate(-16)">${buttons(620, CREAM)}</g>`

const dungarees = (colour: string) =>
  top(WHITE, ROUND_NECK) +
  ribbing('#f0c24f') +
  mirrored(shape('M-266 64-198 30-128 350h-72z', colour)) +
  shape('M-214 330H214L232 640 298 720 304 1400H-304L-298 720-232 640Z', colour) +
  line('M-90 470H90v90c0 70-180 70-180 0z', 'stroke-width="6"') +
  mirrored(dot(-160, 378, 18, '#f0c24f'))

const crossed = (colour: string) =>
  top(colour, V_NECK) +
  shape('M-134 0C-120 70-56 150 14 226L-26 272C-100 196-166 110-184 24Z', CREAM) +
  shape('M134 0C110 120-40 330-284 470L-288 544C-20 400 150 180 184 20Z', CREAM)

const gown = (hood: string) =>
  top('#2f447d', V_NECK) +
  shape(
    'M-134 0C-120 70-56 150 14 226 70 150 120 70 134 0L250 56C200 220 110 340 14 420-90 340-200 220-250 60Z',
    hood,
  )

/** By backdrop, such as white shirts before the red of a marriage certificate. */
const wardrobes: Record<string, string[]> = {
  cool: [blazer('#5d7a70'), shirt('#dfeaf3'), suit('#48566b'), turtleneck(CREAM)],
  taupe: [turtleneck('#4b4743'), blazer('#8d7458'), cardigan('#76695c'), turtleneck(CREAM)],
  peach: [cardigan('#cf8a5b'), sweater('#8fae98'), sweater(CREAM), striped('#cf7a5b')],
  sunny: [striped('#5f86b3'), sweater('#e58d63'), cardigan('#86ab8b'), blouse('#a9c8e2')],
  lilac: [blouse('#f1d6dc'), cardigan('#7e72a8'), crossed('#9c8bc4'), sweater(CREAM)],
  blush: [shirt(WHITE), blouse('#fdf3ee'), blazer('#e9dccb'), cardigan('#c9827c')],
  film: [turtleneck('#4a4d54'), shirt(WHITE), blazer('#666c77'), striped('#4a4d54')],
  blue: [suit('#3f4b63'), blazer('#3f4b63'), shirt(WHITE)],
  white: [suit('#3f4b63'), blazer('#3f4b63'), sweater('#5d7a70')],
  red: [shirt(WHITE)],
  // for the campaigns, with any backdrop
  gowns: ['#e9a3b0', '#f0c24f', '#c9ced6'].map(gown),
  robes: ['#b5554b', '#8fae98', '#d9b877'].map(crossed),
  ball: ['#f1d995', '#9fcdb0', '#a9c8e2'].map(blouse),
}
const forChildren = [dungarees('#6f97c2'), striped('#e07b62'), blouse('#f3c969'), dungarees('#7fae8a')]

/** Skin below a low neckline, drawn under the head. */
export const NECK = shape('M-130 0H130L110 130 14 260-110 130Z', WHITE)

export interface Occasion {
  backdrop: string
  /** For groups. Each person takes the next piece, so that neighbours differ. */
  group: string[]
}

export function drawClothes(seed: string, { backdrop, group }: Occasion, isChild: boolean) {
  const wardrobe = Object.hasOwn(wardrobes, backdrop) ? wardrobes[backdrop] : wardrobes.peach
  return inked(10, pickBy(group[0], isChild ? forChildren : wardrobe, group.indexOf(seed)))
}
