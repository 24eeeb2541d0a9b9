import { pick } from 'es-toolkit'
import { orEmpty } from '@/core/replies'
import { read } from '@/core/request'
import type { StoreType } from '../brands/records'
import { type CartItem, type NodeMap, type PriceRow, type PriceSource, serviceKey } from './records'

/** Price numbers of a SKU or service, by kind of day. Orders must send them. */
export interface AdjustPayload {
  id: number
  workdayPriceAdjustNo?: string
  holidayPriceAdjustNo?: string
  priceAreaPriceAdjustNo?: string
}

/** One row per booked SKU. */
export interface AdjustRow {
  skuId: number
  skuPricePayload?: AdjustPayload
  servicePricePayloadList?: AdjustPayload[]
  jxjyPricePayload?: AdjustPayload
}

type BusinessLine = StoreType | 'zeva_h5' | 'family_wx_app'

export const fetchAdjustNoList = (params: {
  biz: BusinessLine
  cityId: number | string
  productGroups: CartItem[]
  orderNo?: string
}) =>
  read<AdjustRow[] | undefined>('/project_trade_domain/product/product/queryAdjustList', params).then(orEmpty)

/** Price rows by node key and kind of day. */
export type PriceAdjustMap = Record<number | string, Partial<Record<PriceSource, PriceRow>>>

/** Finds the price number for the day of the booking, and puts that day's price into the nodes. */
export function getAdjustPriceNo(request: {
  payload: Partial<AdjustPayload>
  isWorkday: boolean
  nodes: NodeMap
  priceAdjustMap: PriceAdjustMap
  /** Changes only the price of extra retouched photos. */
  isForPhotos?: boolean
  /** The SKU whose service this is. */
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
  const priced = { ...node, price }
  // the studio's own engine finds services by their id alone
  return { priceNo, nodes: { ...nodes, [id]: priced, [key]: priced } }
}
