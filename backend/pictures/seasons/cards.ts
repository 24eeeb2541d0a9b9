/*
 * Draws the cards, tabs and notices whose size and words come from the caller. Each entry of the
 * table turns one Order into a Picture: it computes positions from width and height, then hands
 * the pieces to the helpers in parts, which stack them in argument order. The look supplies
 * colours and motifs, while the sitters describe who is in the photo and where. drawSeasonPicture
 * picks the entry by its key.
 */
import { box, inked } from '../ink'
import type { Picture } from '../steps'
import { crownedTab, tab } from './controls'
import type { Look } from './looks'
import { framed, picture, pill, place, type Sitters, write } from './parts'

// Pictures from a campaign's configuration. Their text is "标题~小字~按钮".

export interface Order {
  look: Look
  sitters: Sitters
  /**
   * Read by position, with a different meaning per kind. drawSeasonPicture pads the list with
   * empty strings, so a card may read three words even when fewer were given.
   */
  words: string[]
  width: number
  height: number
}

/**
 * Two boxes make a card with a solid shadow. The accent box ends at width - x and height, the
 * paper box 8 and 10 short of that, so a strip shows at the right and bottom. The paper must come
 * second to cover the rest.
 */
const card = (look: Look, x: number, width: number, height: number, radius: number) =>
  box(x + 8, 10, width - 2 * x - 8, height - 10, look.accent, radius) +
  inked(3, box(x + 2, 2, width - 2 * x - 10, height - 12, look.paper, radius))

const START = { anchor: 'start' }
const SMALL = { anchor: 'start', weight: 400 }

export const CARDS = {
  /** A framed print with the name of its style. */
  print: ({ look, sitters, words: [name], width, height }: Order) =>
    picture(
      width,
      height,
      inked(3, box(2, 2, width - 4, height - 4, look.paper, 6)),
      framed(sitters, 20, 20, width - 40, height - 104),
      write(name, [width / 2, height - 44], 28, look.onPaper, { spacing: 2 }),
    ),

  entry({ look, sitters, words: [title, more, button], width, height }: Order) {
    // a full-width card needs margins of its own
    const margin = width === 750 ? 44 : 0
    // The square photo starts at 22 and ends at height - 30, which leaves 20 of paper above and
    // below it.
    const side = height - 52
    return picture(
      width,
      height,
      card(look, margin, width, height, 20),
      write(title, [margin + 36, height * 0.23], 38, look.onPaper, START),
      write(more, [margin + 36, height * 0.43], 24, '#55555d', SMALL),
      pill(look, button, margin + 36, height * 0.58, 160, 54),
      framed(sitters, width - margin - side - 30, 22, side, side),
    )
  },

  // The photo ends at width - 28, and the price is anchored to the same edge, so the two stay
  // flush at any width.
  tile: ({ look, sitters, words: [name, price], width, height }: Order) =>
    picture(
      width,
      height,
      card(look, 0, width, height, 20),
      framed(sitters, 22, 22, width - 50, height - 112),
      write(name, [22, height - 50], 28, look.onPaper, START),
      write(price, [width - 28, height - 50], 28, '#c2402f', { anchor: 'end' }),
    ),

  board: ({ look, sitters, words: [title, more], width, height }: Order) =>
    picture(
      width,
      height,
      inked(3, box(2, 2, width - 4, height - 4, look.accent, 16)),
      write(title, [width / 2, 70], 44, look.onAccent),
      write(more, [width / 2, 124], 24, look.onAccent, { weight: 400 }),
      framed(sitters, 24, 164, width - 48, height - 188),
      place(look.motifs[0], width - 70, 180, 0.9, 14),
    ),

  notice: ({ look, words: [title, more, last], width, height }: Order) =>
    picture(
      width,
      height,
      box(0, 0, width, height, look.ground),
      place(look.motifs[0], width / 2, 66, 0.8),
      write(title, [width / 2, 152], 42, look.ink),
      write(more, [width / 2, 218], 26, look.ink, { weight: 400 }),
      write(last, [width / 2, 260], 26, look.ink, { weight: 400 }),
    ),

  // Only the exact word "on" selects the tab; an absent state counts as unselected.
  tab: ({ look, words: [name, state], width, height }: Order) =>
    tab(name, state === 'on', width, height)(look),
  crowned: ({ look, words: [name, state] }: Order) => crownedTab(name, state === 'on')(look),
} satisfies Record<string, (order: Order) => Picture>

/**
 * Works because the table uses `satisfies`, which checks the entries but keeps their literal keys.
 */
export type CardKind = keyof typeof CARDS
