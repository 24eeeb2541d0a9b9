import { drawAccountPicture } from './account'
import { drawBrandMark } from './brandMark'
import { drawCampaign } from './campaign'
import { drawCheckout } from './checkout'
import { drawColourIcon } from './colourIcons'
import { drawEmptyState } from './emptyStates'
import { drawArticle } from './goods'
import { drawGuide } from './guide'
import { drawHomeScene } from './homeScene'
import {
  drawHomeButton,
  drawLoading,
  drawPinIndicator,
  drawShareIcon,
  drawTabIcon,
  drawTextLogo,
  drawWatermark,
} from './lineDrawings'
import { drawOrderPicture } from './orderPictures'
import { drawAvatar, drawScene, drawSceneFor } from './scene'
import { drawShopFront } from './shopFront'

interface Picture {
  width: number
  height: number
  content: string
}

/** Draws the pictures that it knows: "/app/lottie/order.png" has the folder "lottie" and the name "order". */
type Painter = (file: { path: string; folder: string; name: string }) => Picture | undefined | false

/** Asked in turn. An area with pictures of its own adds its line. */
const painters: Painter[] = [
  ({ folder, name }) => folder === 'avatar' && drawAvatar(name),
  ({ folder, name }) => drawAccountPicture(folder, name),
  ({ folder, name }) => folder === 'lottie' && drawEmptyState(name),
  ({ name }) => name === 'homeCityNoStore' && drawEmptyState('store'),
  ({ folder, name }) => folder === 'colorIcon' && drawColourIcon(name),
  ({ name }) => name.includes('loading') && drawLoading(),
  ({ name }) => name.includes('watermark') && drawWatermark(),
  ({ name }) => name.startsWith('text-logo') && drawTextLogo(name),
  ({ folder, name }) => folder === 'tabbar' && drawTabIcon(name),
  ({ name }) => name === 'share_icon' && drawShareIcon(),
  ({ name }) => name === 'pathHome' && drawHomeButton(),
  ({ name }) => name.endsWith('pin_indicator') && drawPinIndicator(),
  ({ folder, name }) => drawOrderPicture(folder, name),
  ({ name }) => drawGuide(name),
  ({ name }) => drawCheckout(name),
  ({ name }) => drawBrandMark(name),
  ({ folder, name }) => drawHomeScene(folder, name),
]

/** The picture at a path, as SVG, in the size that the address asks for. */
export function drawPicture(path: string, query = ''): string {
  const { width, height, content } = pictureAt(path)
  const scale = scaleAskedFor(query, width, height)
  // Like a photograph, the drawing stretches with its box: a page that forgets object-fit must show it.
  return (
    `<svg xmlns="http://www.w3.org/2000/svg" width="${Math.round(width * scale)}" height="${Math.round(height * scale)}"` +
    ` viewBox="0 0 ${width} ${height}" preserveAspectRatio="none">${content}</svg>`
  )
}

/** Its own size, for the image service's "?imageInfo". */
export function pictureSize(path: string): { width: number; height: number } {
  const { width, height } = pictureAt(path)
  return { width, height }
}

function pictureAt(path: string): Picture {
  const text = decode(path)

  const scene = text.match(/\bscene\/([^/]+)\/([^/]+)\/(\w+)(?:\/(.+?))?(?:\.\w+)?$/)
  if (scene) {
    const [, backdrop, people, shape, title] = scene
    return drawScene({ backdrop, people: people.split('+'), shape, title })
  }

  const campaign = text.match(/\bcampaign\/(\w+)\/(.+?)(?:\.\w+)?$/)
  if (campaign) return drawCampaign(campaign[1], campaign[2])

  const [, thing, backdrop, people, sign] = text.match(/\bthing\/(\w+)\/(\w+)\/([^/]+)\/(.*)\.jpg$/) ?? []
  if (thing === 'shop') return drawShopFront(backdrop, people.split('+'), sign)
  const article = thing && drawArticle(thing, backdrop, people.split('+'))
  if (article) return article

  const [folder = '', file = ''] = text.split('/').slice(-2)
  const name = file.replace(/\.\w+$/, '')
  for (const draw of painters) {
    const picture = draw({ path: text, folder, name })
    if (picture) return picture
  }
  return drawSceneFor(text)
}

function decode(path: string): string {
  try {
    return decodeURIComponent(path)
  } catch {
    return path
  }
}

/** The service fits a picture into the box of "imageView2/2/w/300/h/400" and never enlarges it. */
function scaleAskedFor(query: string, width: number, height: number): number {
  const fit = query.split(/%7C|\|/i).find(step => step.startsWith('imageView2/2/')) ?? ''
  const side = (name: string) => Number(fit.match(`/${name}/(\\d+)`)?.[1]) || Infinity
  return Math.min(1, side('w') / width, side('h') / height)
}
