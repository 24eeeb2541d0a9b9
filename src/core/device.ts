export const inIos = () => /iphone/i.test(navigator.userAgent)

/** More than twice as high as it is wide. */
export const longScreen = () => screen.height / screen.width > 2
