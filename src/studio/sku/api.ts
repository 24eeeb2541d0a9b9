import { listOf } from '@/core/replies'
import { read } from '@/core/request'
import type { StoreType } from '../brands/records'
import type { ProductPlace } from '../product/api'
import type { DefaultSku } from '../product/records'
import { type SkuReply, type SkuSelectorReply, toSku, toSkuSelector } from './records'

export const fetchProductSkuDetailApi = (params: ProductPlace & { defaultSkus?: DefaultSku[] }) =>
  read<SkuSelectorReply>('/bsc-guide/sku/getSkuSelectorDetail', params).then(toSkuSelector)

export const getShopCartSkusApi = (params: { brand: StoreType; cityId: string; skuIds: number[] }) =>
  read<SkuReply[] | undefined>('/bsc-guide/sku/accessWhiteUrls/list', params).then(skus =>
    listOf(skus, toSku),
  )
