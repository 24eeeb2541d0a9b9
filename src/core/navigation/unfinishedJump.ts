/** Storage key of the address that the app is on its way to. Each tab has its own. */
const KEY = 'jumpsTo'

/** A browser can forbid the storage. */
function quietly<T>(run: () => T) {
  try {
    return run()
  } catch {
    return null
  }
}

/**
 * Call it before the app goes back to its first history entry to open another page there. In a tab that the
 * browser has restored, this step loads the app anew.
 */
export const rememberJump = (address: string) => quietly(() => sessionStorage.setItem(KEY, address))
export const forgetJump = () => quietly(() => sessionStorage.removeItem(KEY))

/** Continues a jump that has loaded the app anew. A link that was opened instead has no state. */
export function finishJump() {
  const address = quietly(() => sessionStorage.getItem(KEY))
  forgetJump()
  if (address && history.state) history.replaceState({ ...history.state, depth: 0 }, '', `#${address}`)
}
