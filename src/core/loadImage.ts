import { ApiError } from './apiError'
import { MINUTE } from './storage'

/**
 * Loads a picture with CORS, so that a canvas with it can be exported. Gives up after `limit` ms, since a download can
 * stand still.
 */
export function loadImage(url: string, limit = 2 * MINUTE): Promise<HTMLImageElement> {
  return new Promise((resolve, reject) => {
    const image = new Image()
    image.crossOrigin = 'anonymous'
    // ends the download, which the next try would otherwise join
    const timer = setTimeout(() => (image.src = ''), limit)
    image.onload = () => {
      clearTimeout(timer)
      resolve(image)
    }
    image.onerror = () => reject(new ApiError('图片加载失败'))
    image.src = url
  })
}
