import { read } from '@/core/request'
import type { ProductPlace } from '../product/api'
import type { DefaultSku } from '../product/records'
import type { SkuSelector } from './records'

export const fetchProductSkuDetailApi = (params: ProductPlace & { defaultSkus?: DefaultSku[] }) =>
  read<SkuSelector>('/bsc-guide/sku/getSkuSelectorDetail', params)
