import { tabStorage } from '../tabStorage'

/** Storage key of the address that the app is on its way to. */
const KEY = 'jumpsTo'

/**
 * Call it before the app goes back to its first history entry to open another page there. In a tab that the
 * browser has restored, this step loads the app anew.
 */
export const rememberJump = (address: string) => tabStorage.set(KEY, address)
export const forgetJump = () => tabStorage.set(KEY, undefined)

/** Continues a jump that has loaded the app anew. A link that was opened instead has no state. */
export function finishJump() {
  const address = tabStorage.get<string>(KEY)
  forgetJump()
  if (address && history.state)
    history.replaceState({ ...history.state, depth: 0, entry: 0 }, '', `#${address}`)
}
