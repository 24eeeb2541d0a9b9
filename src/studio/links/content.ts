import { isOwnHost, openAddress, tokenFor } from '@/core/address'
import { appRouter } from '@/core/navigation/appRouter'
import type { RouteName } from '@/core/navigation/table'
import { settings } from '@/core/settings'
import { brandBy } from '../brands/records'
import { useCity } from '../city/store'
import { openOutside, refuse } from './links'
import { type MiniProgramName, miniProgramLink, startPageOf } from './miniPrograms'
import type { Jump } from './records'

const LEGACY_TYPES: Record<string, string> = { normalUrl: 'url', category: 'product', none: 'null' }

/** Opens the target of a content card. */
export function openContent({ jumpType, jumpContent = '', jumpLinkType, jumpAppid, brand }: Jump) {
  const type = LEGACY_TYPES[jumpType] ?? jumpType
  const linkType = jumpLinkType === 'miniApp' ? 'mini_program' : jumpLinkType
  const line = brandBy('productKey', brand)
  const { TINDRASHOU, JILAN } = settings.miniProgramIds

  if (type === 'null') return
  if (type === 'gift_card')
    return void appRouter.push('giftCardBuyDetail', { tid: jumpContent, cid: jumpContent })
  if (type === 'show_pic') return openAddress(startPageOf(TINDRASHOU))
  if (type === 'zeva_retail') return openAddress(startPageOf(JILAN))
  if ((type === 'product' || type === 'package') && line?.soldIn === 'app') {
    const name: RouteName = type === 'product' ? 'prodDetail' : 'packageDetail'
    return void appRouter.push(name, { brand: line.code, showPid: jumpContent, pickPid: jumpContent })
  }
  if (type === 'url' && linkType === 'h5') {
    if (!jumpContent.includes('http')) return void appRouter.open(jumpContent)
    return void openOutside(withCustomer(jumpContent))
  }
  const link = type === 'url' && linkType === 'mini_program' && miniProgramPage(jumpContent, jumpAppid)
  return link ? openAddress(link) : refuse()
}

/** Product pages of our own mini programs, which need the customer's city and login. */
const DETAIL_PAGES = ['pagesA/productDetail/index', 'familyReserve/pages/newProductDetail/index']

const customerQuery = (link: string) =>
  `&cityId=${useCity().currentCityInfo()?.code ?? ''}&x_stream_id=${tokenFor(link)}`

function miniProgramPage(address: string, miniProgramId?: string) {
  const { FAMILY, ZEVA } = settings.miniProgramIds
  const isOwn = miniProgramId === FAMILY || miniProgramId === ZEVA
  if (!isOwn || !DETAIL_PAGES.some(page => address.includes(page))) return startPageOf(miniProgramId)
  const name: MiniProgramName = miniProgramId === FAMILY ? 'family_app' : 'zeva_app'
  const [path, ...query] = address.split('?')
  return miniProgramLink(name, path, query.join('?') + customerQuery(settings.urlSchemePage))
}

/** Adds the customer to the encoded query of a link to one of these pages. */
function withCustomer(link: string) {
  const opensOwnPage =
    isOwnHost(link) &&
    DETAIL_PAGES.some(page => link.includes(encodeURIComponent(page))) &&
    /appName=(family_app|zeva_app)/.test(link)
  return opensOwnPage ? link + encodeURIComponent(customerQuery(link)) : link
}
