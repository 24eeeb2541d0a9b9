import { listOf } from '@/core/replies'
import { BRANDS } from '../brands/records'
import type { Action } from '../links/records'

/** Analytics properties of a campaign, added to all its events. */
export type CampaignData = Record<string, unknown>

export interface Banner {
  bannerId: number
  imgPath: string
  imgThumbnailHost: string
  reportData: CampaignData
  action?: Action
}

export interface BannerReply {
  bannerId?: number
  imageUrl?: string
  imgThumbnailHost?: string
  /** JSON with the properties in `reportData`. */
  reportInfo?: { reportData?: string }
  action?: Action
}

export const toBanners = (replies?: BannerReply[]): Banner[] =>
  listOf(replies, ({ bannerId = 0, imageUrl = '', imgThumbnailHost = '', reportInfo, action }) => ({
    bannerId,
    imgPath: imageUrl,
    imgThumbnailHost,
    reportData: (parseRecord(reportInfo?.reportData).reportData as CampaignData | undefined) ?? {},
    action,
  }))

/** Tolerates broken JSON, so that one campaign cannot break the page. */
export function parseRecord(text = '{}'): CampaignData {
  try {
    return (JSON.parse(text) as CampaignData | null) ?? {}
  } catch {
    return {}
  }
}

/** A recommendation of a brand line. */
export interface RecommendedItem {
  brand: string
  sort: number
  coverHost: string
  coverImg: string
  jumpType: string
  jumpContent: string
  jumpContentBrand?: string
  jumpLinkType?: string
  jumpAppid?: string
}

/** A picture from a city's configured product list. */
export interface ConfiguredCover extends Omit<RecommendedItem, 'brand' | 'sort'> {
  configId: number
}

export interface RecommendReply {
  brand: string
  data?: RecommendedItem[]
}

export interface BrandSection {
  /** The line's `contentKey`. */
  brand: string
  /** The `linkKey` of the first recommendation. */
  _brand_: string
  sort: number
  name: string
  subTitle: string
  /** File name in the app's picture folder. */
  picture: string
  bottom: number
  right: number
  list: RecommendedItem[]
  banner: Banner[]
}

/** The brand sections of the home page. Lines without content are left out. */
export function toBrandSections(
  banners: Record<string, BannerReply[] | undefined>,
  recommended: RecommendReply[],
): BrandSection[] {
  return BRANDS.flatMap(({ contentKey, linkKey, bannerGroup, home }) => {
    if (!contentKey || !home?.sort) return []
    const items = recommended.find(({ brand }) => brand === linkKey || brand === contentKey)?.data ?? []
    const list = [...items].sort((a, b) => a.sort - b.sort)
    const banner = toBanners(banners[bannerGroup ?? ''])
    if (!list.length && !banner.length) return []
    return [{ ...home, sort: home.sort, brand: contentKey, _brand_: list[0]?.brand ?? '', list, banner }]
  }).sort((a, b) => a.sort - b.sort)
}

export interface HotProduct {
  productId: number
  productName: string
  brand: string
  bucket?: string
  /** Number of columns in the grid of three. */
  size: number
  imgThumbnailHost: string
  imgPath: string
  /** No full row was found for it. */
  isUnused?: boolean
}

const GRID_COLUMNS = 3

/**
 * Arranges hot products in full rows, starting with the last products. Three consecutive single ones always
 * stay together. Products without a full row come last.
 */
export function arrangeObjects(items: HotProduct[]): HotProduct[][] {
  const sizeOf = (item: HotProduct) => (item.size > 0 ? item.size : 1)
  const rows: HotProduct[][] = []
  const placed = new Set<number>()

  const search = (position: number, row: HotProduct[], width: number) => {
    if (width === GRID_COLUMNS) {
      const ids = new Set(row.map(item => item.productId))
      if (ids.size < row.length || row.some(item => placed.has(item.productId))) return
      rows.push(row)
      ids.forEach(id => placed.add(id))
      return
    }
    if (width > GRID_COLUMNS || position >= items.length) return
    const next = items.slice(position, position + 3)
    if (next.length === 3 && next.every(item => sizeOf(item) === 1)) {
      return search(position + 3, [...row, ...next], width + 3)
    }
    search(position + 1, row, width)
    search(position + 1, [...row, items[position]], width + sizeOf(items[position]))
  }
  search(0, [], 0)

  const left = items.filter(item => !placed.has(item.productId)).map(item => ({ ...item, isUnused: true }))
  return left.length ? [...rows, left] : rows
}

export function firstRows(products: HotProduct[], rows: number) {
  let row = 1
  let width = 0
  return products.filter(({ size }) => {
    const columns = size > 1 ? 2 : 1
    if (width + columns > GRID_COLUMNS) {
      row++
      width = 0
    }
    width += columns
    return row <= rows
  })
}

/** A configured note on a product, or a floating window. */
interface Resource {
  id: number
  type: string
  img: string
  name: string
  sort: number
  jumpConfig?: PopupJump
}

export interface ResourceReply {
  resourceId: number
  resourceType: string
  resourceImg: string
  resourceName: string
  resourceSort: number
  /** For notes at checkout: what they offer, and the products or packages that they apply to. */
  resourceScene?: string
  productIds?: number[]
  packageIds?: number[]
  jump?: PopupJump
  /** For notes in a picker: the link's text, and its target if it is not a web page. */
  resourceButton?: string
  jumpContent?: { img?: string; content?: string }
}

export const handlePopConfig = (reply: ResourceReply): Resource => ({
  id: reply.resourceId,
  type: reply.resourceType,
  img: reply.resourceImg,
  name: reply.resourceName,
  sort: reply.resourceSort,
  jumpConfig: reply.jump,
})

interface PopupJump {
  type?: string
  brand?: string
  url?: string
  categoryId?: number
  packageId?: number
  miniAppId?: string
  miniAppPath?: string
  liveId?: string
  content?: string
}

export interface PopupReply {
  popupId: number
  popupImg: string
  popupName: string
  popupScene: string
  jump?: PopupJump
  reportInfo?: { reportData?: string }
}

/** Notes beside gift cards and coupons at checkout. */
export type OrderTips = Partial<
  Record<
    'order_corp_gift_card' | 'order_coupon' | 'order_gift_card',
    { commonResourceItemVO: { tipTitle: string; tipContent: string[]; content: string } }
  >
>

export interface Article {
  nodeType: string
  nodeContent: string
  coverImage: string
}

/** Analytics properties when a recommended product is seen or tapped. */
export const hotProductShown = ({ productId, bucket }: HotProduct, index: number) => ({
  content_type: '商品',
  content_id: productId,
  test_flag: bucket,
  cur_spm: `1001.1001.m1002_loc5.${index + 1}`,
})
export const hotProductClick = (product: HotProduct, index: number) => ({
  ...hotProductShown(product, index),
  product_id: String(product.productId),
  module_title: product.productName,
  brand_name: product.brand,
  module_rank: index,
})
