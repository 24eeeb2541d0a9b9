import { round2 } from '@/core/money'
import type { PriceRule } from '../price/engine'
import { priceCart, priceNodes } from '../price/price'
import type { PriceSource } from '../price/records'
import { chosenSkus, type SelectedItem, toCartItems } from './chosen'
import type { SkuChoice } from './records'
import type { Selection } from './selection'

export interface SelectionPrice {
  items: SelectedItem[]
  price: number
  originalPrice: number
  discount: number
  /** Difference between the holiday and the weekday price. */
  workdaySaving: number
}

/** Undefined for an empty selection. Products in a package have the package's discount, not `rules`. */
export function priceSelection(
  selection: Selection,
  rules: readonly PriceRule[],
  { forPackage = false } = {},
): SelectionPrice | undefined {
  const items = toCartItems(selection)
  const skus = chosenSkus(selection)
  const priceFrom = (source: PriceSource, rules: readonly PriceRule[]) =>
    priceCart({ items, nodes: priceNodes(skus, source), rules })

  const result = priceFrom('area', forPackage ? [] : rules)
  if (!result) return undefined
  const hasWorkdayPrice = skus.some(sku =>
    [sku, ...sku.services].some(({ prices }) => prices.some(({ from }) => from === 'workday')),
  )
  const [holiday, workday] = hasWorkdayPrice
    ? (['holiday', 'workday'] as const).map(source => priceFrom(source, rules)?.price ?? 0)
    : [0, 0]
  return {
    items,
    price: result.price,
    originalPrice: result.originalPrice,
    discount: result.totalDiscount,
    workdaySaving: Math.max(0, round2(holiday - workday)),
  }
}

/** The result of the option sheet. */
export interface ConfirmedChoice {
  price: SelectionPrice
  skus: SkuChoice[]
  selection: Selection
}
