import type { AdjustPayload } from '../../src/studio/price/adjustments'
import type { PriceRow, PriceSource } from '../../src/studio/price/records'
import { type Product, styleOf } from './products'
import { isRestDay } from './schedule'
import { selectorOf } from './selectors'

/** A SKU with its price rows and those of its services. Undefined for unknown ids. */
export function skuBy(products: Product[], skuId: number) {
  const product = products.find(({ variants }) => variants.some(style => style.skuId === styleOf(skuId)))
  return product && selectorOf(product).skus.find(sku => sku.skuId === skuId)
}

/** Identifies a price: SKU or service, and kind of day, such as "100401-workday". */
const priceNumber = (id: number, rows: PriceRow[], source: PriceSource) =>
  rows.some(({ from }) => from === source) ? `${id}-${source}` : undefined

export const priceNumbers = (id: number, rows: PriceRow[]): AdjustPayload => ({
  id,
  workdayPriceAdjustNo: priceNumber(id, rows, 'workday'),
  holidayPriceAdjustNo: priceNumber(id, rows, 'holiday'),
  priceAreaPriceAdjustNo: priceNumber(id, rows, 'area'),
})

/** The price of a SKU or service at a time, with the price number that orders must send. */
export function priceOfDay(id: number, rows: PriceRow[], time: string) {
  const ofDay = isRestDay(time) ? 'holiday' : 'workday'
  const source = priceNumber(id, rows, ofDay) ? ofDay : 'area'
  return { priceNo: priceNumber(id, rows, source), row: rows.find(({ from }) => from === source) }
}
