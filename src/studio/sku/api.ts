import { read } from '@/core/request'
import type { ProductPlace } from '../product/api'
import type { DefaultSku } from '../product/records'
import { type SkuSelectorReply, toSkuSelector } from './records'

export const fetchProductSkuDetailApi = (params: ProductPlace & { defaultSkus?: DefaultSku[] }) =>
  read<SkuSelectorReply>('/bsc-guide/sku/getSkuSelectorDetail', params).then(toSkuSelector)
