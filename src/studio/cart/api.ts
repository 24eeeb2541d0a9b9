import { del, post, put, read } from '@/core/request'
import type { StoreType } from '../brands/records'
import type { Sku, SkuChoice } from '../sku/records'
import { type CartEntryReply, toCartEntry } from './records'

const CART = '/bsc-guide/shopCart'

/** Each brand line has a cart of its own in each city. */
export interface CartPlace {
  brand: StoreType
  cityId: string
}

type ChangedSku = Pick<SkuChoice, 'spuId' | 'skuId' | 'selectorConditions'> & { shopCartSkuId: number }

export const getBrandShopCartCountApi = (cityId: string) => read<number>(`${CART}/count`, { cityId })
/** The lines that have something in their cart. */
export const getShopCartNumByBrandModule = (params: { cityId: string; brands: StoreType[] }) =>
  read<Partial<Record<StoreType, number>> | null>(`${CART}/brandCount`, params).then(counts =>
    params.brands.filter(brand => counts?.[brand]),
  )
export const getBrandShopCartDataByCityId = (params: CartPlace) =>
  read<{ data?: CartEntryReply[] }>(`${CART}/list`, params).then(({ data = [] }) =>
    data.flatMap(entry => toCartEntry(entry, params.brand) ?? []),
  )
/** What the back end takes off the entries together, in yuan. */
export const getShopCartDiscount = (params: CartPlace & { shopCartIds: number[] }) =>
  read<{ price?: number | string }>(`${CART}/discount`, params).then(({ price }) => Number(price ?? 0))
/** The SKUs with all their prices. */
export const getShopCartSkusApi = (params: CartPlace & { skuIds: number[] }) =>
  read<Sku[] | null>('/bsc-guide/sku/accessWhiteUrls/list', params).then(skus => skus ?? [])

export const addShopCartApi = (params: CartPlace & { skus: SkuChoice[] }) =>
  post<boolean>(`${CART}/shopCart`, params)
export const updateShopCartApi = (params: CartPlace & { shopCartId: number; skus: ChangedSku[] }) =>
  put<boolean>(`${CART}/shopCart`, params)
export const deleteShopCartApi = (
  params: CartPlace & ({ deleteType: 'id'; shopCartIds: number[] } | { deleteType: 'all' }),
) => del<boolean>(`${CART}/shopCart`, params)
