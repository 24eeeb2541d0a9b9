import { drawAccountPicture } from './account'
import { drawBrandMark } from './brandMark'
import { drawCampaign } from './campaign'
import { drawCheckout } from './checkout'
import { drawColourIcon } from './colourIcons'
import { drawCropPicture } from './cropFrames'
import { drawCommunityPicture } from './community'
import { drawEmptyState } from './emptyStates'
import { drawGiftCard } from './giftCards'
import { drawArticle } from './goods'
import { drawGuide } from './guide'
import { drawHelpPicture } from './help'
import { drawHomeScene } from './homeScene'
import { drawInvoicePicture } from './invoice'
import {
  drawFestiveContact,
  drawLoading,
  drawPinIndicator,
  drawShareIcon,
  drawTabIcon,
  drawTextLogo,
  drawWatermark,
} from './lineDrawings'
import { drawOlderProductPicture } from './olderProduct'
import { drawOrderPicture } from './orderPictures'
import { drawPhotoPagePicture } from './photoPages'
import { drawPosterTemplate } from './posters'
import { drawAvatar, drawScene, type Scene } from './scene'
import { drawMembership } from './membership'
import { drawSeasonPicture } from './seasons'
import { drawShopFront } from './shopFront'
import { applySteps, type Picture, toSvg } from './steps'
import { drawSurveyPicture } from './survey'

/**
 * Returns nothing for unknown pictures. "/app/lottie/order.png" has the folder "lottie" and the name "order".
 */
type Painter = (file: { path: string; folder: string; name: string }) => Picture | undefined | false

/** Tried in order. Add the painter of a new area here. */
const painters: Painter[] = [
  ({ path }) => drawSeasonPicture(path),
  ({ path }) => drawInvoicePicture(path),
  ({ folder, name }) => folder === 'avatar' && drawAvatar(name),
  ({ path, name }) => path.includes('/theCircle/') && drawCommunityPicture(name),
  ({ folder, name }) => drawAccountPicture(folder, name),
  ({ folder, name }) => drawHelpPicture(folder, name),
  ({ folder, name }) => drawOlderProductPicture(folder, name),
  ({ folder, name }) => folder === 'sn' && drawSurveyPicture(name),
  ({ path, name }) => drawGiftCard(path, name),
  ({ folder, name }) => folder === 'lottie' && drawEmptyState(name),
  ({ folder, name }) => folder === 'common' && name.endsWith('-default') && drawEmptyState('photo'),
  ({ name }) => name === 'homeCityNoStore' && drawEmptyState('store'),
  ({ path }) => path.endsWith('2024spring/success.png') && drawEmptyState('gift'),
  ({ folder, name }) => folder === 'colorIcon' && drawColourIcon(name),
  ({ name }) => /loading|load-img/.test(name) && drawLoading(),
  ({ path, name }) => path.includes('watermark') && drawWatermark(name === 'gold'),
  ({ folder, name }) => folder === 'poster' && drawPosterTemplate(name),
  ({ folder, name }) => folder === 'posterThumb' && drawPosterTemplate(name, { asThumb: true }),
  ({ folder, name }) => folder === 'cutPhoto' && drawCropPicture(name),
  ({ folder, name }) => drawPhotoPagePicture(folder, name),
  ({ name }) => name.startsWith('text-logo') && drawTextLogo(name),
  ({ folder, name }) => folder === 'tabbar' && drawTabIcon(name),
  ({ name }) => name === 'share_icon' && drawShareIcon(),
  ({ name }) => name === 'common_contact' && drawFestiveContact(),
  ({ name }) => name.endsWith('pin_indicator') && drawPinIndicator(),
  ({ folder, name }) => drawOrderPicture(folder, name),
  drawMembership,
  ({ name }) => drawGuide(name),
  ({ name }) => drawCheckout(name),
  ({ name }) => drawBrandMark(name),
  ({ folder, name }) => drawHomeScene(folder, name),
]

export class UnknownPicture extends Error {}

/** The picture as SVG, after the resizing and cropping that the query asks for. */
export const drawPicture = (path: string, query = '') => toSvg(applySteps(pictureAt(path), query))

/** The original size, for the image service's "?imageInfo". */
export function pictureSize(path: string): { width: number; height: number } {
  const { width, height } = pictureAt(path)
  return { width, height }
}

/** Backdrop and people of a photo; undefined for other pictures. */
export function sceneAt(path: string): Scene | undefined {
  const [, backdrop, people, shape, title] =
    decode(path).match(/\bscene\/([^/]+)\/([^/]+)\/(\w+)(?:\/(.+?))?(?:\.\w+)?$/) ?? []
  return people ? { backdrop, people: people.split('+'), shape, title } : undefined
}

export function pictureAt(path: string): Picture {
  const text = decode(path)

  const scene = sceneAt(path)
  if (scene) return drawScene(scene)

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
  throw new UnknownPicture(text)
}

function decode(path: string): string {
  try {
    return decodeURIComponent(path)
  } catch {
    return path
  }
}
