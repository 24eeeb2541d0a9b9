import { decode } from '@/core/decode'
import { type Amount, listOf, toAmount } from '@/core/replies'
import type { Action } from '../links/records'

/** What a store offers, in the groups of its page. */
export interface Series {
  seriesId: number
  name: string
  subName: string
  /** The family line books under a store id of its own. */
  storeId?: number
  products: SeriesProduct[]
}

export interface SeriesProduct {
  id: number
  name: string
  subName: string
  image: string
  price: number
  action?: Action
}

export interface StorePageReply {
  activityContent?: string
  series?: SeriesReply[]
}

export interface SeriesReply {
  seriesId: number
  name?: string
  subName?: string
  storeId?: number
  type: string
  contents?: {
    contentId: number
    name?: string
    subName?: string
    minSalePrice?: Amount
    material?: { type: string; value: string }
    action?: Action
  }[]
}

export const toSeries = ({ seriesId, name = '', subName = '', storeId, contents }: SeriesReply): Series => ({
  seriesId,
  name,
  subName,
  // 0 means none, as for the product pages
  storeId: storeId || undefined,
  products: listOf(contents, ({ contentId, name = '', subName = '', minSalePrice, material, action }) => ({
    id: contentId,
    name,
    subName,
    image: material?.type === 'image' ? material.value : '',
    price: toAmount(minSalePrice),
    action,
  })),
})

interface Place {
  storeId: number
  /** The store's city, for pages of the family line. */
  cityCode?: number
  isFamily: boolean
}

/**
 * A product's action with the store in its link. Links to product pages take the store as their last segment,
 * those of the family line inside the encoded query that they carry.
 */
export function atStore(action: Action | undefined, { storeId, cityCode, isFamily }: Place) {
  if (action?.type !== 'jump_h5' || !action.content) return action
  const [, before, query] = action.content.match(/^(.*?query=)(.+)$/s) ?? []
  if (!isFamily || !query) return { ...action, content: `${action.content}/${storeId}` }
  const parts = [decode(query), storeId && `storeId=${storeId}`, cityCode && `cityId=${cityCode}`]
  return { ...action, content: before + encodeURIComponent(parts.filter(Boolean).join('&')) }
}
