/*
 * Builds the small drawings that decorate the campaigns, each a ready string of SVG made once when
 * the module loads. Because they are constants, a drawing must stand below the ones it embeds, as
 * the envelope does below the heart. Within a drawing later shapes cover earlier ones. Position,
 * size and line width come from outside, normally from `place`, so the coordinates here stay
 * centred on zero.
 */
import { box, dot, line, shape } from '../ink'

// About 100 wide, drawn around the centre. The surrounding group sets the line.

const WHITE = '#fff'
/**
 * Also the accent and text colour of the princess look, so a change reaches far beyond the motifs.
 */
export const GOLD = '#f1d995'
export const NAVY = '#24386b'
export const SEAL_RED = '#b2352a'
const ROSE = '#d9466f'

export const paperPlane =
  line('M-30 22q-22 22-44 14', 'stroke-dasharray="2 9"') +
  shape('M-46-4 50-34 14 36-4 12Z', WHITE) +
  shape('M50-34-4 12l-6 20-10-26Z', '#dfe7e2')
/**
 * The body starts at -38 while the rubber ends at -36, so the overlap hides any gap between them.
 */
export const pencil =
  box(-52, -11, 16, 22, '#f0a8a0', 4) +
  box(-38, -11, 66, 22, '#f2b63c') +
  shape('M28-11 54 0 28 11Z', WHITE) +
  line('M-30 0h50M48 0h4')
export const book =
  shape('M0-20q-22-14-46-8v52q24-6 46 8 22-14 46-8v-52q-24-6-46 8Z', WHITE) +
  line('M0-20v52M-34-10q12-1 23 4M-34 6q12-1 23 4M34-10q-12-1-23 4')

/**
 * Serves as the graduation hat in photos as well as a motif, so moving it off centre would shift
 * it on every head.
 */
export const cap =
  shape('M-28-2v24q28 16 56 0V-2Z', NAVY) +
  shape('M-54-8 0-30 54-8 0 12Z', '#34509a') +
  line('M0-9 40-1v22', `stroke="${GOLD}"`) +
  box(36, 20, 8, 13, GOLD, 2)
/**
 * The band comes last, to cover the upper end of the ribbon's tail.
 */
export const diploma =
  box(-50, -13, 100, 26, WHITE, 12) +
  line('M38-12q-10 12 0 24') +
  shape('M0 10-14 36l12-4 8 8 2-30Z', '#d9604c') +
  box(-7, -14, 14, 28, '#d9604c')
/**
 * Sets its own line colour, which wins over the surrounding group; the line width is still
 * inherited. The map adds three waves, at -16, 0 and 16.
 */
export const postmark = `<g stroke="${NAVY}" opacity=".7">${
  dot(-14, 0, 36, 'none') +
  dot(-14, 0, 27, 'none') +
  line('M-30-6h32M-26 8h24' + [-16, 0, 16].map(y => `M26 ${y}q9-8 18 0t18 0`).join(''))
}</g>`

/**
 * The pale far range comes first so that the nearer one overlaps it.
 */
export const mountains =
  shape('M-14 26 20-22l14 18 8-8 24 38', '#dbe0d0') +
  shape('M-66 26-40-8l10 10 20-36 22 38 8-6 18 28', '#b4c3b1') +
  line('M-10-34-14-8l-8 12')
/**
 * One petal above the centre, repeated every 72 degrees. The group turns lines off, and the golden
 * dot goes on last.
 */
const blossom = (x: number, y: number) =>
  `<g stroke="none" transform="translate(${x} ${y})">${
    [0, 72, 144, 216, 288]
      .map(turn => `<g transform="rotate(${turn})">${dot(0, -6, 5, '#cf4a40')}</g>`)
      .join('') + dot(0, 0, 2.6, GOLD)
  }</g>`
/**
 * Blossoms follow the branch so that they cover the ends of its twigs.
 */
export const plumBranch =
  line('M-58 32-24 8l24 4 22-26 32-8M-24 8l-4-30M0 12l28 16') +
  [blossom(-28, -24), blossom(20, -16), blossom(52, -24), blossom(30, 28), blossom(-10, 6)].join('')
/**
 * Two groups, because the red square has no line while the strokes on it need a light one.
 */
export const seal = `<g stroke="none">${box(-26, -26, 52, 52, SEAL_RED, 7)}</g><g stroke="#f4eddd">${line(
  'M10-17-11-12M-16-3h32M0-14v32M0-2-15 13M0-2l15 15',
)}</g>`

export const heart = shape('M0 26C-44-4-22-40 0-14 22-40 44-4 0 26Z', ROSE)
export const envelope =
  box(-46, -30, 92, 60, WHITE, 5) +
  line('M-44-27 0 6l44-33') +
  `<g transform="translate(0 6) scale(.45)">${heart}</g>`
/**
 * Written as a plain rect so that the dashes apply to the outer edge alone and not to the picture
 * inside.
 */
export const stamp =
  `<rect x="-30" y="-38" width="60" height="76" fill="${WHITE}" stroke-dasharray="1 7"/>` +
  box(-21, -29, 42, 58, '#f7c1cb') +
  `<g transform="scale(.55)">${heart}</g>`
const magpie =
  shape('M-8-10q-8-14-20-4-8 8-18 12l-26 20 30-8q28 10 34-12l8-4Z', '#2b2b3a') +
  shape('M-38 6q16-10 26-8-8 14-26 8Z', WHITE) +
  shape('M-30-10q-16-10-18-26 18 4 26 20', '#4d6a9c')
/**
 * The second bird is an exact mirror image: a point at x = 4 lands on -1 in the first and on 1 in
 * the second, so the pair stays centred.
 */
export const magpies = `<g transform="translate(-5)">${magpie}</g><g transform="matrix(-1 0 0 1 5 0)">${magpie}</g>`

export const star = shape('M0-34 10-12l24 3-18 17 5 24L0 20l-21 12 5-24-18-17 24-3Z', GOLD)
/**
 * Also worn as a hat in the princess photos. The jewels follow the outline so that they lie on top
 * of its points.
 */
export const crown =
  shape('M-36 22-44-18l24 18L0-30 20 0l24-18-8 40Q0 14-36 22Z', GOLD) +
  [dot(-44, -20, 5, WHITE), dot(0, -32, 5, WHITE), dot(44, -20, 5, WHITE), dot(0, 5, 5, '#c98ad1')].join('')
export const castle = `<g stroke="${GOLD}">${line(
  'M-58 40h116M-48 40V-4l10-22 10 22v44M28 40V-4l10-22L48-4v44M-28 10h14v-26L0-44l14 28v26h14' +
    'M0-44v-14l12 4-12 4M-8 40V28q8-12 16 0v12M-48-4h20M28-4h20M-14-16h28',
)}</g>`
