import type { StoreType } from '../../src/studio/brands/records'
import type { CartStatus } from '../../src/studio/cart/records'
import type { SkuChoice } from '../../src/studio/sku/records'

export interface CartEntry {
  shopCartId: number
  brand: StoreType
  cityId: string
  sku: ChosenSku
  /** Default: "valid". */
  status?: CartStatus
}

/** A SKU with its chosen options: "1_100401" is a style, "4_2" two people. */
export type ChosenSku = Pick<SkuChoice, 'spuId' | 'skuId' | 'selectorConditions'>

const HANGZHOU = '330100000'

const entry = (
  shopCartId: number,
  brand: StoreType,
  skuId: number,
  conditions: string[],
  status?: CartEntry['status'],
): CartEntry => ({
  shopCartId,
  brand,
  cityId: HANGZHOU,
  sku: {
    spuId: Math.floor(skuId / 100),
    skuId,
    selectorConditions: [`1_${skuId}`, ...conditions],
  },
  status,
})

/** The cart of 林小满. */
export const createCart = (): CartEntry[] => [
  entry(1, 'blue', 100401, ['4_1', '6_601', '8_801_1']),
  entry(2, 'blue', 100801, ['4_2']),
  entry(3, 'blue', 100501, ['4_1'], 'invalid'),
  entry(4, 'blue', 100601, ['4_2'], 'offline'),
  entry(5, 'gold', 200301, ['4_1']),
  entry(6, 'family', 300101, ['4_3']),
]
