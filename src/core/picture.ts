import { ApiError } from './apiError'

const WIDTH_STEPS = [700, 750, 800, 850, 900, 950, 1000]

/** Rounded to a few widths, so that the caches of CDN and phone are used. */
const screenWidth = (() => {
  const pixels = screen.width * devicePixelRatio
  return WIDTH_STEPS.find(step => step >= pixels) ?? 1200
})()

interface PictureSize {
  /** In rpx, with 750 for the screen's width. */
  width?: number
  height?: number
  /** The minimum width in px when the picture fills the screen. */
  minWidth?: number
  designWidth?: number
}

/**
 * The address of a CDN picture in the displayed size, as webp. Addresses with a query are returned unchanged.
 */
export function picture(url: string, { width, height, minWidth = 0, designWidth = 750 }: PictureSize = {}) {
  if (!url || /[?!]|imageView2|^data:|^blob:/.test(url)) return url
  const scale = Math.max(screenWidth, minWidth) / designWidth
  const pixels = (size = 0) => Math.round(size * scale)
  const w = pixels(width) ? `/w/${pixels(width)}` : ''
  const h = pixels(height) ? `/h/${pixels(height)}` : ''
  // mode 3 fills both sides, since most boxes crop their picture; it needs both
  const size = w && h ? `3${w}${h}` : `2${w || h || `/w/${screenWidth}`}`
  const format = url.includes('.webp') ? '' : '/format/webp'
  // the CDN sends the original if it cannot resize it, such as an SVG or a very long picture
  return `${url.replace(/\/$/, '')}?imageView2/${size}${format}/ignore-error/1`
}

/** The CDN's compressed version of an uploaded picture. */
export const compressed = (url: string) =>
  url.includes('/upload/') ? url.replace('/upload/', '/compress/') : url.replace('/upload_dev/', '/compress/')

/** Waits until the picture is loaded, so that it can then be shown at once. */
export function pictureSize(url: string): Promise<{ width: number; height: number }> {
  return new Promise((resolve, reject) => {
    const image = new Image()
    image.onload = () => resolve({ width: image.naturalWidth, height: image.naturalHeight })
    image.onerror = () => reject(new ApiError('get tempFile failed'))
    image.src = url
  })
}
