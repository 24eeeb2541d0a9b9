/** A length of the design, of which the screen is 750 wide, for inline styles. */
export const rpx = (length: number) => `${length / 100}rem`
