import type { Context } from 'hono'
import { html } from 'hono/html'
import { type CutPhotoData, regionOf } from '../../src/studio/photo/crop'
import { PICTURES } from '../data/pictures'
import { drawPicture, pictureSize } from '../pictures'
import { rasterize } from '../pictures/files'
import { plainPage } from './plainPage'

/** The web page that crops a photo to the region from the app. */
export async function cropPage(context: Context) {
  const { img = '', cutPhotoData = '' } = context.req.query()
  const file = await cropped(img, cutPhotoData, new URL(context.req.url)).catch(() => undefined)
  if (!file)
    return context.html(plainPage('无法裁剪', html`<p>照片或裁剪位置不正确，请回到青禾映重新裁剪。</p>`), 400)
  const picture = `data:image/png;base64,${file.toString('base64')}`
  return context.html(
    plainPage(
      '保存照片',
      html`<p><img src="${picture}" alt="裁剪后的照片" style="max-width: 100%; max-height: 70vh" /></p>
        <p><a href="${picture}" download="青禾映证件照.png">下载照片</a></p>`,
    ),
  )
}

/** Refuses pictures from other hosts and empty crops. */
async function cropped(address: string, geometry: string, here: URL) {
  const { host, pathname } = new URL(address, here)
  if (host !== here.host || !pathname.startsWith(`${PICTURES}/`)) throw new Error('not an own picture')
  const path = pathname.slice(PICTURES.length)
  const { x, y, width, height } = regionOf(JSON.parse(geometry) as CutPhotoData, pictureSize(path).width)
  return (await rasterize(drawPicture(path))).extract({ left: x, top: y, width, height }).png().toBuffer()
}
