import { box, dot, inked, line, shape, wash } from './ink'
import { drawBackdrop, framedScene } from './scene'

type Photo = (x: number, y: number, width: number, height: number) => string

const WOOD = '#9a7350'

/** Goods made from a photo, each on a table in a square of 1000. */
const goods = {
  frame: photo =>
    shape('M690 420l100 400H690z', '#76583c') +
    box(260, 200, 470, 620, WOOD, 8) +
    box(296, 236, 398, 548, '#fff') +
    photo(336, 286, 318, 440),
  block: photo =>
    shape('M720 250l44 26v544h-44z', '#d9e8ee') +
    box(270, 250, 450, 570, '#f1f8fb', 10) +
    photo(320, 300, 350, 470) +
    [295, 695].flatMap(x => [275, 795].map(y => dot(x, y, 7, '#fff'))).join(''),
  wallFrame: photo =>
    line('M340 230 500 110l160 120') +
    dot(500, 110, 10, '#000') +
    box(130, 230, 740, 520, WOOD, 8) +
    box(160, 260, 680, 460, '#fff') +
    photo(200, 300, 600, 380),
  album: photo =>
    shape('M270 230h490v590H270z', '#fff') +
    box(230, 200, 510, 620, '#b9c4b0', 14) +
    line('M290 200v620M440 720h150') +
    photo(380, 300, 270, 340),
  wallet: photo =>
    photo(270, 290, 220, 300) +
    photo(510, 250, 220, 300) +
    shape('M210 520q290 90 580 0v270q0 30-30 30H240q-30 0-30-30z', '#c99a6b') +
    line('M244 580V786H756V580', 'stroke-width="4" stroke-dasharray="14 16"'),
  badge: photo =>
    dot(500, 520, 300, '#fff') +
    `<clipPath id="badge"><circle cx="500" cy="520" r="264"/></clipPath><g clip-path="url(#badge)">${photo(230, 250, 540, 540)}</g>` +
    dot(500, 520, 264, 'none'),
  keyRing: photo =>
    box(330, 360, 340, 460, '#f1f8fb', 44) +
    photo(366, 440, 268, 340) +
    dot(500, 396, 12, '#fff') +
    line('M500 396v-76', 'stroke-width="14"') +
    dot(500, 220, 104, 'none') +
    dot(500, 220, 84, 'none'),
  magnet: photo =>
    `<g transform="rotate(-6 500 480)">${box(260, 180, 480, 580, '#fff', 16)}${photo(296, 226, 408, 420)}${dot(500, 186, 34, '#e07b62')}</g>`,
} satisfies Record<string, (photo: Photo) => string>

export type Article = keyof typeof goods

export function drawArticle(article: string, backdrop: string, people: string[]) {
  if (!Object.hasOwn(goods, article)) return
  const photo: Photo = (x, y, width, height) =>
    framedScene({ backdrop, people, shape: width > height ? 'landscape' : 'portrait' }, x, y, width, height) +
    box(x, y, width, height, 'none')
  const content =
    drawBackdrop('white', 1000, 1000) +
    wash(0.06, box(0, 800, 1000, 200, '#000')) +
    inked(7, goods[article as Article](photo))
  return { width: 1000, height: 1000, content }
}
