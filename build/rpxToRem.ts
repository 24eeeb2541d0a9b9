import type { Plugin } from 'postcss'

/** Designs are 750rpx wide, and the root font size is 100rpx. */
export const rpxToRem: Plugin = {
  postcssPlugin: 'rpx-to-rem',
  Declaration(declaration) {
    if (!declaration.value.includes('rpx')) return
    declaration.value = declaration.value.replace(
      /(-?[\d.]+)rpx\b/g,
      (_, length) => `${Number(length) / 100}rem`,
    )
  },
}
