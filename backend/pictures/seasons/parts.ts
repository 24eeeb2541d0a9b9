/*
 * Supplies the building blocks that the cards, controls and sheets share. Every helper except
 * `picture` and `sheet` returns a piece of SVG as a string, and those two join the pieces into a
 * Picture, where later ones cover earlier ones. Words go through `write`, which escapes them;
 * other pieces are inserted as markup, so raw text must not be passed as one.
 */
import { escape, sortBy } from 'es-toolkit'
import { box, inked } from '../ink'
import { drawPerson, person } from '../person'
import { drawBackdrop, placesIn } from '../scene'
import type { Picture } from '../steps'
import { fontFamily } from '../title'
import type { Look } from './looks'

export const picture = (width: number, height: number, ...parts: string[]): Picture => ({
  width,
  height,
  content: parts.join(''),
})

/** `y` is the middle of the text. */
export const write = (
  text: string,
  [x, y]: [number, number],
  size: number,
  fill: string,
  { anchor = 'middle', weight = 700, spacing = 0 } = {},
) =>
  `<text x="${x + (anchor === 'middle' ? spacing / 2 : 0)}" y="${y + size * 0.36}" font-family="${fontFamily}" font-size="${size}"` +
  ` font-weight="${weight}" letter-spacing="${spacing}" text-anchor="${anchor}" fill="${fill}" stroke="none">${escape(text)}</text>`

/** Scales a motif without changing its line width. */
export const place = (motif: string, x: number, y: number, scale = 1, turn = 0) =>
  `<g transform="translate(${x} ${y}) rotate(${turn}) scale(${scale})">${inked(3 / scale, motif)}</g>`

export const moved = (x: number, y: number, ...parts: string[]) =>
  `<g transform="translate(${x} ${y})">${parts.join('')}</g>`

/** A section of the page with its background. */
export const sheet = (look: Look, height: number, ...parts: string[]) =>
  picture(750, height, box(0, 0, 750, height, look.ground), look.pattern(height), ...parts)

/**
 * Half the height as radius gives round ends. Text size depends on the height alone, 31 for a
 * height of 70, so a long text needs a wider pill.
 */
export const pill = (look: Look, text: string, x: number, y: number, width: number, height: number) =>
  box(x, y, width, height, look.accent, height / 2) +
  write(text, [x + width / 2, y + height / 2], Math.round(height * 0.44), look.onAccent)

/**
 * A subset of Look, so a whole look can be passed as it is.
 */
export type Sitters = Pick<Look, 'people' | 'backdrop' | 'wardrobe' | 'hat'>

/** A photo that fills a box; the people may wear the season's clothes. */
export function photo(sitters: Sitters, x: number, y: number, boxWidth: number, boxHeight: number) {
  // Without a wardrobe the clothes are chosen by the backdrop's name.
  const { people, backdrop, wardrobe = backdrop, hat } = sitters
  const ratio = boxWidth / boxHeight
  // The scene is composed for the nearest of three shapes, which limits the cropping below. The
  // poster's 670 × 760 has a ratio of 0.88 and counts as square.
  const shape = ratio < 0.85 ? 'portrait' : ratio < 1.2 ? 'square' : 'wide'
  const { width, height, places } = placesIn({ backdrop, people, shape })
  // Measured in the person's own coordinates and put in the same group, so the hat follows each
  // person's position and scale.
  const worn = hat
    ? `<g transform="translate(${person.middle + 10} 140) rotate(-6) scale(6.4)">${inked(1.6, hat)}</g>`
    : ''
  // People lower in the scene are drawn last and so stand in front of those behind them.
  const group = sortBy(places, ['y']).map(
    ({ seed, x, y, scale }) =>
      `<g fill="none" transform="translate(${x} ${y}) scale(${scale.toFixed(3)})">${drawPerson(seed, { backdrop: wardrobe, group: people })}${worn}</g>`,
  )
  // "slice" fills the box without distortion and crops what is left over; "YMax" keeps the bottom
  // edge, so any vertical cropping comes off the top.
  return `<svg x="${x}" y="${y}" width="${boxWidth}" height="${boxHeight}" viewBox="0 0 ${width} ${height}" preserveAspectRatio="xMidYMax slice" stroke="none">${drawBackdrop(backdrop, width, height)}${group.join('')}</svg>`
}

export const framed = (sitters: Sitters, x: number, y: number, width: number, height: number) =>
  photo(sitters, x, y, width, height) + inked(2.5, box(x, y, width, height, 'none'))
