import { type Amount, listOf } from '@/core/replies'
import type { Jump } from '../links/records'

/** Keys of landing pages, whose content is configured in the back end. */
export type LandingKey = 'gift_card' | 'zeva_retail' | 'show_pic' | 'zeva_business' | 'personal_center'

/** A banner, tile or product. */
export interface LandingItem extends Jump {
  /** Generated, since items have no id. */
  id: string
  img: string
  name: string
  title: string
  subheading: string
  /** As the back end writes it, such as "99起". Empty when there is none. */
  price: string
  explain: string
  /** Only for resources: a tile with text, or a picture of the strip. */
  type?: 'image_text' | 'image'
}

interface ItemReply {
  imgOriginalHost: string
  imgPath: string
  name?: string
  title?: string
  subheading?: string
  price?: Amount
  explain?: string
  type?: LandingItem['type']
  jumpType: string
  jumpLinkType?: string
}

/** Banners spell the target's fields differently from goods and resources. */
export interface LandingItemReply extends ItemReply {
  jumpValue?: string
  jumpLinkMiniProgramAppId?: string
  brand?: string
}
export interface LandingBannerReply extends ItemReply {
  url?: string
  jumpLinkMiniProgramAppid?: string
  jumpModule?: string
}

export const toLandingItem = (reply: LandingItemReply) =>
  item(reply, reply.jumpValue, reply.jumpLinkMiniProgramAppId, reply.brand)
export const toLandingBanner = (reply: LandingBannerReply) =>
  item(reply, reply.url, reply.jumpLinkMiniProgramAppid, reply.jumpModule)

function item(reply: ItemReply, jumpContent = '', jumpAppid?: string, brand?: string): LandingItem {
  const img = reply.imgOriginalHost + reply.imgPath
  return {
    id: [img, reply.name, jumpContent].join(),
    img,
    name: reply.name ?? '',
    title: reply.title ?? '',
    subheading: reply.subheading ?? '',
    price: Number(reply.price ?? 0) === 0 ? '' : String(reply.price),
    explain: reply.explain ?? '',
    type: reply.type,
    jumpType: reply.jumpType,
    jumpLinkType: reply.jumpLinkType,
    jumpContent,
    jumpAppid,
    brand,
  }
}

export interface LandingGroup {
  id: number
  name: string
  items: LandingItem[]
}

export interface LandingGroupReply {
  classificationId: number
  classificationName: string
  productDeployList?: LandingItemReply[]
}

export const toLandingGroup = (reply: LandingGroupReply): LandingGroup => ({
  id: reply.classificationId,
  name: reply.classificationName,
  items: listOf(reply.productDeployList, toLandingItem),
})

export interface ArticleCategory {
  articleCategoryId: number
  name: string
  sort: number
}
