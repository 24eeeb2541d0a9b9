import { pick } from 'es-toolkit'
import { orEmpty } from '@/core/replies'
import { read } from '@/core/request'
import type { StoreType } from '../brands/records'
import { type CartItem, type NodeMap, type PriceRow, type PriceSource, serviceKey } from './records'

/** The numbers under which the trade back end keeps the prices of a day type. */
export interface AdjustPayload {
  id: number
  workdayPriceAdjustNo?: string
  holidayPriceAdjustNo?: string
  priceAreaPriceAdjustNo?: string
}

/** One for each SKU of a booking. */
export interface AdjustRow {
  skuId: number
  skuPricePayload?: AdjustPayload
  servicePricePayloadList?: AdjustPayload[]
  jxjyPricePayload?: AdjustPayload
}

export type BusinessLine = StoreType | 'zeva_h5' | 'family_wx_app'

export const fetchAdjustNoList = (params: {
  biz: BusinessLine
  cityId: number | string
  productGroups: CartItem[]
  orderNo?: string
}) =>
  read<AdjustRow[] | undefined>('/project_trade_domain/product/product/queryAdjustList', params).then(orEmpty)

/** Price rows of SKUs and services, by the key of their node and then by day type. */
export type PriceAdjustMap = Record<number | string, Partial<Record<PriceSource, PriceRow>>>

/** The number of a price on the day of the booking, and the nodes with the price of that day. */
export function getAdjustPriceNo(request: {
  payload: Partial<AdjustPayload>
  isWorkday: boolean
  nodes: NodeMap
  priceAdjustMap: PriceAdjustMap
  /** The number is that of extra retouched photos: the SKU keeps the price of its own day type. */
  isForPhotos?: boolean
  /** The number is that of a service of this SKU. */
  serviceOf?: number
}): { priceNo: string | null; nodes: NodeMap } {
  const { payload, isWorkday, nodes, priceAdjustMap, isForPhotos, serviceOf } = request
  const { id = 0, workdayPriceAdjustNo, holidayPriceAdjustNo, priceAreaPriceAdjustNo } = payload
  const ofDay = isWorkday ? workdayPriceAdjustNo : holidayPriceAdjustNo
  const source: PriceSource = !ofDay ? 'area' : isWorkday ? 'workday' : 'holiday'
  const key = serviceOf && serviceKey(serviceOf, id) in nodes ? serviceKey(serviceOf, id) : id
  const node = nodes[key]
  const row = priceAdjustMap[key]?.[source]
  const priceNo = ofDay || priceAreaPriceAdjustNo || null
  if (!node?.price || !row) return { priceNo, nodes }
  const price = isForPhotos ? { ...node.price, ...pick(row, ['jxjyPrice', 'gonggePrice']) } : row
  return { priceNo, nodes: { ...nodes, [key]: { ...node, price } } }
}
