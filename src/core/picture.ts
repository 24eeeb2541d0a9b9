import { ApiError } from './apiError'
import { settings } from './settings'

const WIDTH_STEPS = [700, 750, 800, 850, 900, 950, 1000]

/** Few distinct widths, so that the CDN and the phone's cache meet the same addresses again. */
const screenWidth = (() => {
  const pixels = screen.width * devicePixelRatio
  return WIDTH_STEPS.find(step => step >= pixels) ?? 1200
})()

interface PictureSize {
  /** In the design's units, of which the screen is 750 wide. */
  width?: number
  height?: number
  /** At least this many pixels for the whole width. */
  minWidth?: number
  designWidth?: number
}

/** A CDN picture in the size at which it shows, as webp. An address that asks for something itself stays. */
export function picture(url: string, { width, height, minWidth = 0, designWidth = 750 }: PictureSize = {}) {
  if (!url || /[?!]|imageView2|^data:|^blob:/.test(url)) return url
  const scale = Math.max(screenWidth, minWidth) / designWidth
  const pixels = (size = 0) => Math.round(size * scale)
  const w = pixels(width) ? `/w/${pixels(width)}` : ''
  const h = pixels(height) ? `/h/${pixels(height)}` : ''
  const format = url.includes('.webp') ? '' : '/format/webp'
  return `${url.replace(/\/$/, '')}?imageView2/2${w || h ? w + h : `/w/${screenWidth}`}${format}`
}

/** The compressed copy that the CDN keeps of every uploaded picture. */
export const compressed = (url: string) =>
  url.includes('/upload/') ? url.replace('/upload/', '/compress/') : url.replace('/upload_dev/', '/compress/')

const urlSafe = (text: string) => btoa(text).replaceAll('+', '-').replaceAll('/', '_')

const UPRIGHT = 'imageMogr2/auto-orient/thumbnail/1000x1000/blur/1x0/quality/100'

/** The step that lays the brand's mark over the foot of a photo. */
function mark(gold: boolean, dx: number, dy: number) {
  const picture = new URL(gold ? settings.watermarkGold : settings.watermark, location.href).href
  return `watermark/1/image/${urlSafe(picture)}/dissolve/100/gravity/South/dx/${dx}/dy/${dy}`
}

/** A photo in a white frame with the brand's mark at its foot, drawn by the CDN. */
export async function watermarked(url: string, gold = false) {
  const { width, height } = await pictureSize(url)
  const short = Math.round((100 * Math.min(width, height)) / Math.max(width, height)) * 10 + 60
  const frame = width > height ? `1060x${short}` : `${short}x1060`
  const steps = [
    UPRIGHT,
    mark(gold, 15, 10),
    `imageMogr2/extent/${frame}/background/${urlSafe('#ffffff').replace(/=+$/, '')}`,
  ]
  return `${compressed(url)}?${steps.join('%7C')}`
}

const isUpload = (url: string) => {
  const { href } = new URL(url, location.href)
  return settings.uploadSites.some(site => href.startsWith(new URL(site, location.href).href))
}

/** A photo that a customer has uploaded, with the brand's mark over its foot; any other address as it is. */
export function marked(url: string, { gold = false, lift = 0 } = {}) {
  if (!url || url.includes('?') || !isUpload(url)) return url
  return `${url}?${[UPRIGHT, mark(gold, 0, lift)].join('%7C')}`
}

/** Loads a picture to learn its size. */
export function pictureSize(url: string): Promise<{ width: number; height: number }> {
  return new Promise((resolve, reject) => {
    const image = new Image()
    image.onload = () => resolve({ width: image.naturalWidth, height: image.naturalHeight })
    image.onerror = () => reject(new ApiError('get tempFile failed'))
    image.src = url
  })
}
