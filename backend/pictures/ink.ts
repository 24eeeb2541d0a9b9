/** A shape with the outline that all drawings share. The surrounding group sets the line width. */
export const shape = (path: string, fill: string) => `<path d="${path}" fill="${fill}"/>`
export const line = (path: string, more = '') => `<path d="${path}" ${more}/>`
export const dot = (x: number, y: number, radius: number, fill: string) =>
  `<circle cx="${x}" cy="${y}" r="${radius}" fill="${fill}"/>`
export const box = (x: number, y: number, width: number, height: number, fill: string, radius = 0) =>
  `<rect x="${x}" y="${y}" width="${width}" height="${height}" rx="${radius}" fill="${fill}"/>`

export const inked = (width: number, ...parts: string[]) =>
  `<g fill="none" stroke="#000" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round">${parts.join('')}</g>`
/** Light, shade and patterns, without an outline. */
export const wash = (opacity: number, ...parts: string[]) =>
  `<g stroke="none" opacity="${opacity}">${parts.join('')}</g>`

/** Picks by a hash of the text, so that a picture always looks the same. `further` picks a neighbour. */
export function pickBy<T>(text: string, choices: readonly T[], further = 0): T {
  const sum = [...text].reduce((total, letter) => (total * 31 + letter.codePointAt(0)!) % 9973, 7)
  return choices[(sum + further) % choices.length]
}
