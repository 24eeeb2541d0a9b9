export const inIos = () => /iphone/i.test(navigator.userAgent)

export function onDesktop() {
  const { userAgent, maxTouchPoints } = navigator
  // an iPad calls itself a Mac
  const isIpad = /macintosh/i.test(userAgent) && maxTouchPoints > 1
  return !isIpad && !/android|iphone|ipad|mobile/i.test(userAgent)
}

/** More than twice as high as it is wide. */
export const longScreen = () => screen.height / screen.width > 2
