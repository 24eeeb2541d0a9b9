/** @unused */
export const inIos = () => /iphone/i.test(navigator.userAgent)

export function onDesktop() {
  const { userAgent, maxTouchPoints } = navigator
  // iPads identify as Macs
  const isIpad = /macintosh/i.test(userAgent) && maxTouchPoints > 1
  return !isIpad && !/android|iphone|ipad|mobile/i.test(userAgent)
}

/** @unused */
export const longScreen = () => screen.height / screen.width > 2
