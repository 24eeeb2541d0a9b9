/** `decodeURIComponent` that returns malformed text unchanged. */
export function decode(text: string) {
  try {
    return decodeURIComponent(text)
  } catch {
    return text
  }
}
