import { settings } from '@/core/settings'

// For products without a picture.
export const PRODUCT_DEFAULT_IMAGE = `${settings.imageHost}/common/product-default.png`
export const FAMILY_DEFAULT_IMAGE = `${settings.imageHost}/common/family-default.png`
export const DEFAULT_PREVIEW_IMG = `${settings.imageHost}/common/preview-default.png`
