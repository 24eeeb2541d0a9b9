import { ApiError } from './apiError'

/** Loads a picture with CORS, so that a canvas with it can be exported. */
export function loadImage(url: string): Promise<HTMLImageElement> {
  return new Promise((resolve, reject) => {
    const image = new Image()
    image.crossOrigin = 'anonymous'
    image.onload = () => resolve(image)
    image.onerror = () => reject(new ApiError('图片加载失败'))
    image.src = url
  })
}
