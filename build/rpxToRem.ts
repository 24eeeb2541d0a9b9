import type { Plugin } from 'postcss'

/** The design is drawn on a column 750rpx wide; the root font size is 100rpx. */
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
