import { type Amount, listOf, toAmount } from '@/core/replies'
import { del, post, put, read } from '@/core/request'
import type { StoreType } from '../brands/records'
import type { SkuChoice } from '../sku/records'
import { type CartEntryReply, toCartEntry } from './records'

const CART = '/bsc-guide/shopCart'

/** Each brand line has one cart per city. */
export interface CartPlace {
  brand: StoreType
  cityId: string
}

type ChangedSku = Pick<SkuChoice, 'spuId' | 'skuId' | 'selectorConditions'> & { shopCartSkuId: number }

export const getBrandShopCartCountApi = (cityId: string) => read<number>(`${CART}/count`, { cityId })
/** The lines that have entries. */
export const getShopCartNumByBrandModule = (params: { cityId: string; brands: StoreType[] }) =>
  read<Partial<Record<StoreType, number>> | undefined>(`${CART}/brandCount`, params).then(counts =>
    params.brands.filter(brand => counts?.[brand]),
  )
export const getBrandShopCartDataByCityId = (params: CartPlace) =>
  read<{ data?: CartEntryReply[] } | undefined>(`${CART}/list`, params).then(reply =>
    listOf(reply?.data, entry => toCartEntry(entry, params.brand) ?? []).flat(),
  )
/** The discount on all these entries, in yuan. */
export const getShopCartDiscount = (params: CartPlace & { shopCartIds: number[] }) =>
  read<{ price?: Amount } | undefined>(`${CART}/discount`, params).then(({ price } = {}) => toAmount(price))

export const addShopCartApi = (params: CartPlace & { skus: SkuChoice[] }) =>
  post<boolean | undefined>(`${CART}/shopCart`, params).then(Boolean)
export const updateShopCartApi = (params: CartPlace & { shopCartId: number; skus: ChangedSku[] }) =>
  put<void>(`${CART}/shopCart`, params)
export const deleteShopCartApi = (
  params: CartPlace & ({ deleteType: 'id'; shopCartIds: number[] } | { deleteType: 'all' }),
) => del<void>(`${CART}/shopCart`, params)
