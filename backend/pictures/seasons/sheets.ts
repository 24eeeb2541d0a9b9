/*
 * Composes the large pictures: posters, section backdrops, the closing strip, the video pictures
 * and the dialog. Most are sheets, 750 wide, with the season's ground and pattern under the rest.
 * `backdrop` and `calm` accept a further function of the look, which is how index.ts adds prints,
 * flourishes or a bar's track to a section. Fragments such as `prints` return strings for that
 * use, while posters return finished pictures.
 */
import { box, inked, line, shape, wash } from '../ink'
import type { Look } from './looks'
import { castle, heart, mountains, plumBranch, seal, star } from './motifs'
import { framed, moved, photo, picture, pill, place, sheet, write } from './parts'

const QUIET = { weight: 400, spacing: 3 }

/** The poster's people in their window of 670 × 760. */
const windowWith = (look: Look, top: number) =>
  moved(
    40,
    top,
    moved(10, 14, shape(look.window, look.accent)),
    `<clipPath id="window"><path d="${look.window}"/></clipPath>`,
    `<g clip-path="url(#window)">${photo(look, 0, 0, 670, 760)}</g>`,
    inked(4, line(look.window)),
  )

/**
 * The size is 660 divided by the number of characters, at most 124: five characters get 124, seven
 * about 94. That keeps the line within the page. The campaign's name follows 116 lower.
 */
const titleOf = (look: Look, y: number) =>
  write(look.title, [375, y], Math.min(124, 660 / look.title.length), look.ink) +
  write(look.name, [375, y + 116], 32, look.ink, { weight: 400, spacing: 12 })

/**
 * The window covers 470 to 1230. The last two motifs come after it on purpose, as they overlap its
 * corners. Its clip path has the fixed id "window", so a picture can hold only one such window.
 */
export function poster(look: Look) {
  const [first, second, third] = look.motifs
  return sheet(
    look,
    1334,
    place(first, 620, 104, 1.4, 12),
    place(second, 130, 110, 1.2, -14),
    titleOf(look, 256),
    windowWith(look, 470),
    place(third, 120, 1226, 1.5, -10),
    place(first, 640, 490, 1.2, -16),
  )
}

/** With a vertical title, as on a scroll. */
export const scrollPoster = (look: Look) =>
  sheet(
    look,
    1334,
    wash(0.55, place(mountains, 190, 500, 3), place(mountains, 400, 540, 1.8)),
    place(plumBranch, 130, 170, 3, 4),
    ...[...look.title].map((letter, at) => write(letter, [620, 120 + at * 130], 120, look.ink)),
    ...[...look.name].map((letter, at) => write(letter, [500, 110 + at * 42], 30, look.ink, { weight: 400 })),
    place(seal, 500, 400, 1),
    windowWith(look, 500),
    place(plumBranch, 630, 1200, 2, 170),
  )

/** The party's poster has two parts: text and people. */
export const partyTitle = (look: Look) =>
  sheet(
    look,
    632,
    place(castle, 375, 170, 1.9),
    place(star, 140, 150, 0.8, -14),
    place(star, 620, 110, 0.6, 16),
    titleOf(look, 400),
  )
export const partyPeople = (look: Look) =>
  sheet(
    look,
    1042,
    windowWith(look, 6),
    place(star, 80, 100, 1.1, -12),
    place(star, 680, 60, 0.7, 18),
    write('月光 · 森林 · 海风', [375, 880], 38, look.ink, { spacing: 6 }),
    write('挑一顶王冠，把今晚留下来', [375, 944], 26, look.ink, QUIET),
  )

/** A heading between two motifs; `turn` chooses them. */
const heading = (look: Look, words: string, y: number, turn: number) => {
  // The words need a "~", since both halves are written. `backdrop` puts the title 130 above
  // `room`: with the default of 220 it sits at 90 and the small line at 158.
  const [title, more] = words.split('~')
  // Wraps around, so any `turn` from zero up works: with three motifs, turn 2 gives the third and
  // then the first.
  const motif = (further: number) => look.motifs[(turn + further) % look.motifs.length]
  return (
    place(motif(0), 104, y + 4, 1, -10) +
    place(motif(1), 646, y + 10, 0.9, 10) +
    write(title, [375, y], 60, look.ink, { spacing: 6 }) +
    write(more, [375, y + 68], 26, look.ink, QUIET)
  )
}

/** A section's backdrop. "标题~一行小字" is written above `room`, where the page puts its cards. */
export const backdrop =
  (words: string, height: number, { room = 220, turn = 0 } = {}, more = (_: Look) => '') =>
  (look: Look) =>
    sheet(look, height, heading(look, words, room - 130, turn), more(look))

/**
 * For sections whose content needs no heading; without `more` just ground and pattern remain.
 */
export const calm =
  (height: number, more = (_: Look) => '') =>
  (look: Look) =>
    sheet(look, height, more(look))

/** A row of small motifs at the end of a section. */
export const flourish = (y: number) => (look: Look) =>
  look.motifs.map((motif, at) => place(motif, 255 + at * 120, y, 0.6)).join('')

/** Three prints side by side. */
export const prints =
  (top: number, dressed = false) =>
  (look: Look) =>
    ['hua', 'dan', 'wan']
      .map((seed, at) => {
        // Spreading `false` adds nothing, so undressed people get clothes by backdrop. When
        // dressed, the person and backdrop still have to come after the look to replace its own.
        const sitters = { ...(dressed && look), people: [seed], backdrop: ['peach', 'sunny', 'lilac'][at] }
        // The photo leaves 14 of paper at the top and sides but 42 below, like an instant print.
        const print = inked(3, box(0, 0, 190, 240, look.paper, 4)) + framed(sitters, 14, 14, 162, 184)
        // The prints start at 80, 280 and 480 and end at 670, centred on a page of 750. The outer
        // two hang 14 lower and tilt by 6 degrees about their own centre, 95, 120.
        return `<g transform="translate(${80 + at * 200} ${top + (at === 1 ? 0 : 14)}) rotate(${(at - 1) * 6} 95 120)">${print}</g>`
      })
      .join('')

/** The party's two offers, each below its tap area. */
export const partyOffers = (look: Look) =>
  [
    [star, '幸运星抽奖', '拍摄就有一次机会', '去抽奖'],
    [castle, '活动清单', '城市里的派对日程', '去看看'],
  ]
    .map(([motif, title, more, button], at) =>
      moved(
        24 + at * 375,
        400,
        `<g stroke="${look.accent}" stroke-width="3">${shape('M2 568V164a161 161 0 0 1 323 0v404Z', '#45357f')}</g>`,
        place(motif, 163, 176, at ? 1.7 : 2.4),
        write(title, [163, 336], 42, look.ink),
        write(more, [163, 394], 24, '#fff', { weight: 400 }),
        pill(look, button, 68, 456, 190, 64),
      ),
    )
    .join('') + flourish(1120)(look)

/** A letter with the video as its picture. */
export const videoFrame = (look: Look) =>
  inked(3, box(32, 3, 682, 490, look.paper, 14)) +
  write('见字如面，也见你', [76, 442], 30, look.onPaper, { anchor: 'start', spacing: 4 }) +
  place(heart, 656, 442, 0.8, 10)

/** The first frame of the video. */
export const videoStill = (look: Look, words = look.title, backdrop = look.backdrop) =>
  picture(
    646,
    370,
    box(0, 0, 646, 370, look.accent),
    photo({ ...look, backdrop }, 276, 0, 370, 370),
    place(look.motifs[0], 138, 120, 1.1, -8),
    write(words, [138, 226], 38, look.onAccent),
  )

export const closing = (look: Look) =>
  sheet(
    look,
    260,
    place(look.motifs[0], 375, 70, 0.8),
    write('青禾映', [375, 150], 40, look.ink, { spacing: 12 }),
    write('把每一个重要的日子，好好留下来', [375, 202], 22, look.ink, QUIET),
  )

/** Shared by two campaigns, so it is transparent and neutral. */
export const signature = () =>
  picture(
    360,
    120,
    write('青禾映', [180, 42], 40, '#33303c', { spacing: 12 }),
    write('把重要的日子，好好留下来', [180, 96], 22, '#33303c', QUIET),
  )

/**
 * The prints are laid out for a page of 750, so they are scaled to fit: their middle at 375
 * becomes 375 × 0.76 + 19 = 304, half the dialog's width. Each of the three lines takes the motif
 * of the same index.
 */
export const communityDialog = (look: Look) =>
  picture(
    608,
    830,
    box(0, 0, 608, 830, look.ground),
    write('ZEVA用户社区', [304, 90], 48, look.ink),
    `<g transform="translate(19 170) scale(.76)">${prints(0)(look)}</g>`,
    ...['晒出你在青禾映拍的照片', '看看别人怎么穿、怎么拍', '遇到喜欢的，送上一颗心'].map(
      (text, at) =>
        place(look.motifs[at], 110, 460 + at * 84, 0.55) +
        write(text, [170, 460 + at * 84], 30, look.ink, { anchor: 'start', weight: 400 }),
    ),
    pill(look, '我知道了', 174, 706, 260, 72),
  )
