/** True when the page has just been opened; false after a reload, and when its code runs again on the way back. */
export function isFirstOpening() {
  if (history.state?.hasOpened) return false
  history.replaceState({ ...history.state, hasOpened: true }, '')
  return true
}
