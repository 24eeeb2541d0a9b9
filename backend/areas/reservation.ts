import { TOO_MANY_PRODUCTS } from '../../src/core/failureCodes'
import type { AdjustRow } from '../../src/studio/price/adjustments'
import type { ReserveProduct } from '../../src/studio/reservation/records'
import { priceNumbers, skuBy } from '../data/priceNumbers'
import { Refusal, type Replies } from '../reply'

const MOST_PRODUCTS = 3

export const reservation: Replies = {
  'POST /bsc-guide/reservation/check': ({ data }) => {
    if (data.skus.length > MOST_PRODUCTS) throw new Refusal('拍摄产品太多了', TOO_MANY_PRODUCTS)
    return true
  },

  'POST /project_trade_domain/product/product/queryAdjustList': ({ chain, data }): AdjustRow[] =>
    data.productGroups.map(({ productId: skuId, priceFrom }: ReserveProduct): AdjustRow => {
      // products of the older catalogue have no price number
      const sku = priceFrom && skuBy(chain.products, skuId)
      if (!sku) return { skuId }
      return {
        skuId,
        skuPricePayload: priceNumbers(skuId, sku.prices),
        jxjyPricePayload: priceNumbers(skuId, sku.prices),
        servicePricePayloadList: sku.services.map(({ serviceId, prices }) => priceNumbers(serviceId, prices)),
      }
    }),
}
