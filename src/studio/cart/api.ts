import { del, post, put } from '@/core/request'
import type { StoreType } from '../brands/records'

const CART = '/bsc-guide/shopCart'

export interface CartSku {
  spuId: number
  skuId: number
  selectorConditions: string[]
  selectorName?: string
  totalShootNum?: number
  serviceList?: unknown[]
  shopCartSkuId?: number
}

interface CartOwner {
  brand: StoreType
  cityId: string
}

export const getBrandShopCartCountApi = (cityId: string) => post<number>(`${CART}/count`, { cityId })
export const addShopCartApi = (params: CartOwner & { skus: CartSku[] }) =>
  post<unknown>(`${CART}/shopCart`, params, { once: true })
export const updateShopCartApi = (params: CartOwner & { shopCartId: number; skus: CartSku[] }) =>
  put<unknown>(`${CART}/shopCart`, params)
export const deleteShopCartApi = (
  params: CartOwner & ({ deleteType: 'id'; shopCartIds: number[] } | { deleteType: 'all' }),
) => del<unknown>(`${CART}/shopCart`, params)
