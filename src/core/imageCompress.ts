const QUALITY = 0.8

interface Compression {
  originImg: Blob
  /** The size of the result in px. */
  imgWidth: number
  imgHeight: number
  /** In KB. Smaller files are returned unchanged. */
  limitedSize: number
}

/**
 * The size of a picture in px. Rejects for other files.
 * @unused
 */
export async function getImageInfo(file: Blob) {
  const { naturalWidth: width, naturalHeight: height } = await decoded(file)
  return { width, height }
}

/**
 * Scales down a large picture and returns a JPEG.
 * @unused
 */
export async function imageCompress({ originImg, imgWidth, imgHeight, limitedSize }: Compression) {
  if (originImg.size / 1024 < limitedSize) return originImg

  const canvas = Object.assign(document.createElement('canvas'), { width: imgWidth, height: imgHeight })
  const context = canvas.getContext('2d')!
  // transparent areas would become black in a JPEG
  context.fillStyle = '#fff'
  context.fillRect(0, 0, imgWidth, imgHeight)
  context.drawImage(await decoded(originImg), 0, 0, imgWidth, imgHeight)

  const jpeg = await new Promise<Blob | null>(resolve => canvas.toBlob(resolve, 'image/jpeg', QUALITY))
  if (!jpeg) throw new Error('cannot compress the picture')
  return jpeg
}

async function decoded(file: Blob) {
  const image = Object.assign(new Image(), { src: URL.createObjectURL(file) })
  try {
    await image.decode()
    return image
  } finally {
    URL.revokeObjectURL(image.src)
  }
}
