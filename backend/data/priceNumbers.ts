import type { AdjustPayload } from '../../src/studio/price/adjustments'
import type { PriceRow, PriceSource } from '../../src/studio/price/records'
import { type Product, styleOf } from './products'
import { isRestDay } from './schedule'
import { selectorOf } from './selectors'

/** A SKU with its price rows and those of its services; nothing for an id that the catalogue does not have. */
export function skuBy(products: Product[], skuId: number) {
  const product = products.find(({ variants }) => variants.some(style => style.skuId === styleOf(skuId)))
  return product && selectorOf(product).skus.find(sku => sku.skuId === skuId)
}

/** A price number names the SKU or service and the kind of day: "100401-workday". */
const priceNumber = (id: number, rows: PriceRow[], source: PriceSource) =>
  rows.some(({ from }) => from === source) ? `${id}-${source}` : undefined

export const priceNumbers = (id: number, rows: PriceRow[]): AdjustPayload => ({
  id,
  workdayPriceAdjustNo: priceNumber(id, rows, 'workday'),
  holidayPriceAdjustNo: priceNumber(id, rows, 'holiday'),
  priceAreaPriceAdjustNo: priceNumber(id, rows, 'area'),
})

/** The row that holds for a SKU or a service at a time, and the number that an order must name it by. */
export function priceOfDay(id: number, rows: PriceRow[], time: string) {
  const ofDay = isRestDay(time) ? 'holiday' : 'workday'
  const source = priceNumber(id, rows, ofDay) ? ofDay : 'area'
  return { priceNo: priceNumber(id, rows, source), row: rows.find(({ from }) => from === source) }
}
