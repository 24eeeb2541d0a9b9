/** Links of the old theme site write "?", "&" and "#" as "!", "._~" and "-._". */
export const decodeOldLink = (text: string) =>
  text.replaceAll('!', '?').replaceAll('._~', '&').replaceAll('-._', '#')

/** Addresses inside links to this app also write "=" as "-.~". */
export const decodeUrlSymbol = (text: string) => decodeOldLink(text).replaceAll('-.~', '=')

/** `decodeURIComponent` that returns malformed text unchanged. */
export function decode(text: string) {
  try {
    return decodeURIComponent(text)
  } catch {
    return text
  }
}
