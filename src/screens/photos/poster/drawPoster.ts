import type { PosterTemplate } from '@/studio/photo/templates'
import { dateOn, type PosterTexts, sloganOn, type TextLayout } from './poster'

/** Pixels per unit of a template. */
const DENSITY = 2

/** A template with its picture, once loaded. */
export type LoadedTemplate = PosterTemplate & { picture?: HTMLImageElement }

const radians = (degrees: number) => (degrees * Math.PI) / 180

/** Draws photo and template, and optionally the texts. */
export function drawPoster(
  canvas: HTMLCanvasElement,
  photo: HTMLImageElement,
  template: LoadedTemplate,
  texts?: PosterTexts,
) {
  const { width, height, imgWidth, imgHeight, imgToLeft, imgToTop, picture, editable, editTime } = template
  canvas.width = DENSITY * width
  canvas.height = DENSITY * height
  const context = canvas.getContext('2d')!
  context.scale(DENSITY, DENSITY)

  context.save()
  context.rotate(radians(-template.imgRotate))
  context.drawImage(photo, imgToLeft || (width - imgWidth) / 2, imgToTop, imgWidth, imgHeight)
  context.restore()
  if (picture) context.drawImage(picture, 0, 0, width, height)

  if (!texts || !(editable || editTime)) return
  if (editable) drawText(context, sloganOn(template, texts.slogan), width)
  if (Object.keys(template.editTimeOptions).length) drawText(context, dateOn(template, texts.date), width)
}

function drawText(context: CanvasRenderingContext2D, text: TextLayout, maxWidth: number) {
  context.save()
  context.translate(text.x, text.y)
  context.rotate(radians(text.degrees))
  context.font = `normal ${text.weight} ${text.size}px ${getComputedStyle(document.body).fontFamily}`
  context.fillStyle = text.color
  context.textAlign = text.align
  context.textBaseline = 'top'
  text.rows.forEach((row, index) => context.fillText(row, 0, index * text.lineHeight, maxWidth))
  context.restore()
}
