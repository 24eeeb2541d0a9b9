import type { Region } from '@/ui/crop'

export const FILE_TYPES = { jpg: 'image/jpeg', png: 'image/png', webp: 'image/webp' }

/** Draws a region of a photo as a square file. Browsers already apply the camera's rotation. */
export async function drawAvatar(photo: HTMLImageElement, region: Region, side: number, type: string) {
  const canvas = Object.assign(document.createElement('canvas'), { width: side, height: side })
  const context = canvas.getContext('2d')!
  // transparent areas would become black in a JPEG
  if (type === FILE_TYPES.jpg) {
    context.fillStyle = '#fff'
    context.fillRect(0, 0, side, side)
  }
  context.imageSmoothingQuality = 'high'
  context.drawImage(photo, region.x, region.y, region.width, region.height, 0, 0, side, side)
  const file = await new Promise<Blob | null>(resolve => canvas.toBlob(resolve, type, 0.92))
  if (!file) throw new Error('图片裁剪失败，请换一张试试')
  return file
}
