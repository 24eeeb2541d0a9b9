/** Converts design units, with 750 for the screen's width, for inline styles. */
export const rpx = (length: number) => `${length / 100}rem`
