import { range } from 'es-toolkit'
import { drawPicture, pictureAt } from '.'
import { toPdf } from './pdf'
import { withConfetti } from './photoPages'
import { resized, toSvg } from './steps'

/** Imported on first use, since most runs need no real files. */
export const rasterize = async (svg: string) => (await import('sharp')).default(Buffer.from(svg))

const FRAMES = 10

/** An SVG for clients that accept it, otherwise the format that the file's ending says. */
export async function pictureFile(path: string, query: string, accept = '') {
  if (path.startsWith('/algo/effgif/')) return { type: 'image/gif', body: await effectFile(path) }
  if (path.endsWith('.pdf')) return { type: 'application/pdf', body: await pdfFile(path) }
  const svg = drawPicture(path, query)
  if (accept.includes('svg')) return { type: 'image/svg+xml', body: svg }

  const format = /\.jpe?g$/i.test(path) ? 'jpeg' : /\.gif$/i.test(path) ? 'gif' : 'png'
  const image = await rasterize(svg)
  const file =
    format === 'jpeg' ? image.flatten({ background: '#fff' }).jpeg({ quality: 92 }) : image.toFormat(format)
  return { type: `image/${format}`, body: new Uint8Array(await file.toBuffer()) }
}

const realFiles = new Map<string, ReturnType<typeof pictureFile>>()

/** Never an SVG. Cached. */
export function realFile(path: string, query: string) {
  const address = `${path}?${query}`
  if (!realFiles.has(address)) realFiles.set(address, pictureFile(path, query))
  return realFiles.get(address)!
}

async function pdfFile(path: string) {
  const sheet = pictureAt(path)
  const image = await rasterize(toSvg(sheet))
  return toPdf(await image.jpeg({ quality: 70 }).toBuffer(), sheet)
}

async function effectFile(path: string) {
  const { default: sharp } = await import('sharp')
  const photo = resized(pictureAt(path), 0.5)
  const drawFrame = async (frame: number) =>
    (await rasterize(toSvg(withConfetti(photo, frame / FRAMES)))).toBuffer()
  const film = sharp(await Promise.all(range(FRAMES).map(drawFrame)), { join: { animated: true } })
  return new Uint8Array(await film.gif({ delay: Array(FRAMES).fill(110), effort: 1, dither: 0 }).toBuffer())
}
