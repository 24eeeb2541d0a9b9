import { post } from '@/core/request'
import type { ProductPlace } from '../product/api'
import type { DefaultSku } from '../product/records'
import type { SkuSelector } from './records'

export const fetchProductSkuDetailApi = (params: ProductPlace & { defaultSkus?: DefaultSku[] }) =>
  post<SkuSelector>('/bsc-guide/sku/getSkuSelectorDetail', params)
