import { ApiError } from './apiError'

/** Loads a picture so that a canvas may draw it and still be exported. */
export function loadImage(url: string): Promise<HTMLImageElement> {
  return new Promise((resolve, reject) => {
    const image = new Image()
    image.crossOrigin = 'anonymous'
    image.onload = () => resolve(image)
    image.onerror = () => reject(new ApiError('图片加载失败'))
    image.src = url
  })
}
