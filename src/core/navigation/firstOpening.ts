/** False after a reload, and when the page is opened again on the way back. */
export function isFirstOpening() {
  if (history.state?.hasOpened) return false
  history.replaceState({ ...history.state, hasOpened: true }, '')
  return true
}
