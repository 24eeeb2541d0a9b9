import { decode } from '@/core/decode'
import { type Amount, listOf, toAmount } from '@/core/replies'
import type { Action } from '../links/records'

/** A group of products on a store's page. */
export interface Series {
  seriesId: number
  name: string
  subName: string
  /** Only for the family line, which has different store ids. */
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
  // 0 means none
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
  /** For pages of the family line. */
  cityCode?: number
  isFamily: boolean
}

/**
 * Adds the store to a product's link: as the last segment, or for the family line inside the encoded query.
 */
export function atStore(action: Action | undefined, { storeId, cityCode, isFamily }: Place) {
  if (action?.type !== 'jump_h5' || !action.content) return action
  const [, before, query] = action.content.match(/^(.*?query=)(.+)$/s) ?? []
  if (!isFamily || !query) {
    // a query behind the path stays the last part
    return { ...action, content: action.content.replace(/#\/(prod|package)Detail\/[^?]*|$/, `$&/${storeId}`) }
  }
  const parts = [decode(query), storeId && `storeId=${storeId}`, cityCode && `cityId=${cityCode}`]
  return { ...action, content: before + encodeURIComponent(parts.filter(Boolean).join('&')) }
}
