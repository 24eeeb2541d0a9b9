/** Links of the old theme site write "?", "&" and "#" as "!", "._~" and "-._". */
export const decodeOldLink = (text: string) =>
  text.replaceAll('!', '?').replaceAll('._~', '&').replaceAll('-._', '#')

/** Addresses inside links to this app also write "=" as "-.~". */
export const decodeUrlSymbol = (text: string) => decodeOldLink(text).replaceAll('-.~', '=')

/**
 * The address that a link leads to. Some links encode it twice, or write its signs as above; all other addresses
 * stay as they are, since their own parameters can be encoded, too.
 */
export function linkedAddress(text: string) {
  const address = /^[\w+.-]*%(3a|2f)/i.test(text) ? decode(text) : text
  return /-\.~|\._~|-\._/.test(address) ? decodeUrlSymbol(address) : address
}

/** `decodeURIComponent` that returns malformed text unchanged. */
export function decode(text: string) {
  try {
    return decodeURIComponent(text)
  } catch {
    return text
  }
}
