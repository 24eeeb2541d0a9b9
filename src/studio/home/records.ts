import { listOf } from '@/core/replies'
import { BRANDS } from '../brands/records'
import type { Action } from '../links/records'

/** A campaign's analytics properties, which every event about it carries. */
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
  /** JSON text of an object whose `reportData` holds the properties. */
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

/** One unreadable campaign must not cost the page its content. */
function parseRecord(text = '{}'): CampaignData {
  try {
    return (JSON.parse(text) as CampaignData | null) ?? {}
  } catch {
    return {}
  }
}

/** What a brand line recommends on the home page. */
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

/** A picture of a city's configured list of products. */
export interface ConfiguredCover extends Omit<RecommendedItem, 'brand' | 'sort'> {
  configId: number
}

export interface RecommendReply {
  brand: string
  data?: RecommendedItem[]
}

export interface BrandSection {
  /** The line's content key. */
  brand: string
  /** The line of the first recommended item, as links write it. */
  _brand_: string
  sort: number
  name: string
  subTitle: string
  /** File name of the line's pictures in the app's picture folder. */
  picture: string
  bottom: number
  right: number
  list: RecommendedItem[]
  banner: Banner[]
}

/** The brand sections of the home page: one for each line that has something to show. */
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
  /** How many of the grid's three columns it takes. */
  size: number
  imgThumbnailHost: string
  imgPath: string
  /** It found no full row. */
  isUnused?: boolean
}

const GRID_COLUMNS = 3

/**
 * Arranges hot products in rows that fill the grid. Rows of later products are found first; three single
 * ones that follow each other always stay together. What finds no row comes last.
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

/** The products of the grid's first rows. */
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

/** A configured resource: a product tip or a floating window. */
export interface Resource {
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
  /** Of a tip at checkout: what it offers, and the products or else the sub-packages that it is about. */
  resourceScene?: string
  productIds?: number[]
  packageIds?: number[]
  jump?: PopupJump
  /** Of a tip in a picker: the words that lead on, and what they lead to where that is no web page. */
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

export function handleFloatPopConfig({ jump = {}, reportInfo, ...popup }: PopupReply) {
  const { categoryId, liveId, ...target } = jump
  return {
    ...popup,
    ...target,
    pickProd: categoryId,
    showProd: categoryId,
    sphid: liveId,
    toPackageDetail: jump.type === 'package',
    toProdDetail: jump.type === 'category',
    sensorsData: parseRecord(reportInfo?.reportData),
  }
}

/** Hints that checkout shows beside gift cards and coupons. */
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

/** What analytics learns of a recommended product at its place in a list: that it was seen, or tapped. */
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
