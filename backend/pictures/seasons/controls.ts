/*
 * Draws the small controls of the campaign pages: tabs, round buttons, links and the section bar.
 * Most functions take their settings first and return a function of the look, so that index.ts can
 * list them in its tables and draw one only when it is asked for. The section bar is split into a
 * track and its words; both read the same Bar, which keeps them aligned when one lies over the
 * other.
 */
import { box, dot, line } from '../ink'
import type { Look } from './looks'
import { moved, picture, pill, place, write } from './parts'

// Buttons and tabs, all with a transparent background.

const outlined = (look: Look, part: string) => `<g stroke="${look.accent}" stroke-width="2">${part}</g>`

export const tab =
  (text: string, isChosen: boolean, width = 128, height = 60) =>
  (look: Look) => {
    // Larger pictures get a wider transparent margin around the tab. The minimum of 2 leaves room
    // for the outline, half of which falls outside the box.
    const [x, y] = [width > 200 ? 24 : 2, height > 80 ? 14 : 2]
    const [w, h] = [width - 2 * x, height - 2 * y]
    // Text follows the inner height up to a cap of 38. The default 128 × 60 gives h = 56 and a
    // size of 29.
    const size = Math.round(Math.min(h * 0.52, 38))
    return picture(
      width,
      height,
      outlined(look, box(x, y, w, h, isChosen ? look.accent : 'none', h / 2)),
      write(text, [width / 2, height / 2], size, isChosen ? look.onAccent : look.ink, {
        weight: isChosen ? 700 : 400,
      }),
    )
  }

/** A tab of the upper row; the selected one has a motif above it. */
export const crownedTab = (text: string, isChosen: boolean) => (look: Look) =>
  picture(
    250,
    122,
    isChosen ? place(look.motifs[0], 125, 28, 0.55) : '',
    `<g opacity="${isChosen ? 1 : 0.6}">${write(text, [125, 84], isChosen ? 44 : 36, look.ink)}</g>`,
  )

/**
 * Takes no look, because the words and the underline are white in every campaign.
 */
export const word = (text: string, isChosen: boolean) => () =>
  picture(
    74,
    40,
    write(text, [37, 17], 30, '#fff', { weight: isChosen ? 700 : 400 }),
    isChosen ? box(8, 36, 58, 4, '#fff', 2) : '',
  )

export const boardButton = (look: Look) => picture(320, 88, pill(look, '查看详情', 0, 6, 320, 76))

/**
 * The radius of 51 plus half the line of 4 makes 53, just inside the half width of 54.
 */
export const publishButton = (look: Look) =>
  picture(
    108,
    108,
    `<g stroke="#fff" stroke-width="4">${dot(54, 54, 51, look.accent)}</g>`,
    line('M54 22v26M41 35h26', `stroke="${look.onAccent}" stroke-width="5" stroke-linecap="round"`),
    write('发布', [54, 72], 24, look.onAccent),
  )

export const homeButton = (look: Look) =>
  picture(
    108,
    108,
    outlined(look, dot(54, 54, 50, '#45357f')),
    place(look.motifs[0], 54, 38, 0.5),
    write('社区', [54, 74], 22, look.ink),
  )

/** `right` is its end, where the question mark begins. */
export const communityLink = (look: Look, right: number, y: number) =>
  write('前往vu社区', [right, y], 28, look.ink, { anchor: 'end', spacing: 4 })

export const questionMark = (look: Look, x: number, y: number, radius: number) =>
  dot(x, y, radius, look.accent) + write('?', [x, y], radius * 1.4, look.onAccent)

export const more = (look: Look) => picture(360, 33, communityLink(look, 358, 16))
/** Fills a whole row. */
export const longMore = (look: Look) =>
  picture(360, 33, write('更多照片，前往vu社区', [358, 16], 30, look.ink, { anchor: 'end', spacing: 4 }))
export const question = (look: Look) => picture(38, 38, questionMark(look, 19, 19, 17))

export interface Bar {
  words: string[]
  /** Centre of each tap area. */
  middles: number[]
  y: number
  height: number
}

/**
 * The pill is 184 × 70, centred on its middle. Without `current` no index matches, so all words
 * stay plain.
 */
const barWords = (look: Look, { words, middles, y }: Bar, current?: number) =>
  words
    .map((text, at) =>
      at === current
        ? pill(look, text, middles[at] - 92, y - 35, 184, 70)
        : write(text, [middles[at], y], 30, look.ink, { weight: 400 }),
    )
    .join('')

/** The words of a section bar, with the current one marked. */
export const barState = (bar: Bar, current?: number) => (look: Look) =>
  picture(750, bar.height, barWords(look, bar, current))

/**
 * One strip with a 750 wide copy for each word, the copy at index n marking word n. The width of
 * 2250 holds three.
 */
export const barStates = (bar: Bar) => (look: Look) =>
  picture(2250, bar.height, ...bar.words.map((_, at) => moved(750 * at, 0, barWords(look, bar, at))))

/** The bar's background. */
export const barTrack =
  ({ middles, y }: Bar) =>
  (look: Look) =>
    outlined(look, box(middles[0] - 100, y - 43, middles[2] - middles[0] + 200, 86, look.ground, 43))

/**
 * The box is inset by 1 at the sides, so its line of 2 ends exactly at the picture's edges.
 */
export const pinnedRow = (look: Look) => picture(604, 92, outlined(look, box(1, 4, 602, 84, '#45357f', 42)))
