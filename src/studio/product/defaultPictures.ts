import { settings } from '@/core/settings'

// What shows where the back end names no picture.
export const PRODUCT_DEFAULT_IMAGE = `${settings.imageHost}/common/product-default.png`
export const FAMILY_DEFAULT_IMAGE = `${settings.imageHost}/common/family-default.png`
export const DEFAULT_PREVIEW_IMG = `${settings.imageHost}/common/preview-default.png`
