/** A shape with the ink outline that all drawings share; its width is that of the group around it. */
export const shape = (path: string, fill: string) => `<path d="${path}" fill="${fill}"/>`
export const line = (path: string, more = '') => `<path d="${path}" ${more}/>`
export const dot = (x: number, y: number, radius: number, fill: string) =>
  `<circle cx="${x}" cy="${y}" r="${radius}" fill="${fill}"/>`
export const box = (x: number, y: number, width: number, height: number, fill: string, radius = 0) =>
  `<rect x="${x}" y="${y}" width="${width}" height="${height}" rx="${radius}" fill="${fill}"/>`

export const inked = (width: number, ...parts: string[]) =>
  `<g fill="none" stroke="#000" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round">${parts.join('')}</g>`
/** Light, shade and patterns have no outline. */
export const wash = (opacity: number, ...parts: string[]) =>
  `<g stroke="none" opacity="${opacity}">${parts.join('')}</g>`

/** The same text always picks the same one, or one that stands `further` behind it. */
export function pickBy<T>(text: string, choices: readonly T[], further = 0): T {
  const sum = [...text].reduce((total, letter) => (total * 31 + letter.codePointAt(0)!) % 9973, 7)
  return choices[(sum + further) % choices.length]
}
