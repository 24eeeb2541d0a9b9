import type { AdjustRow } from '../../src/studio/price/adjustments'
import type { CartItem } from '../../src/studio/price/records'
import type { MatchReply } from '../../src/studio/reservation/plans'
import { Refusal, type Replies } from '../reply'

/** So many products can be shot in one visit. */
const MOST_PRODUCTS = 3

export const reservation: Replies = {
  'POST /bsc-guide/reservation/check': ({ data }) => {
    if (data.skus.length > MOST_PRODUCTS) throw new Refusal('拍摄产品太多了', 'S044RES004')
    return true
  },

  // the chain keeps no price under a number of its own
  'POST /project_trade_domain/product/product/queryAdjustList': ({ data }): AdjustRow[] =>
    data.productGroups.map(({ id, productId, skuId }: CartItem) => ({ skuId: id ?? productId ?? skuId })),

  // every store of a line can shoot all that the line sells
  'POST /appointment_platform/shop_cart/multi_match_stores': ({ data }): MatchReply => {
    const entries = [
      [data.blueProducts, data.blueStores],
      [data.goldProducts, data.goldStores],
    ].filter(([products, stores]) => products.length && stores.length)
    const recommendStores = entries.map(([products, stores]) => ({
      productIds: products.map(({ productId }: { productId: number }) => productId),
      packages: products.filter(({ subPackageId }: { subPackageId?: number }) => subPackageId),
      stores,
      recommendStore: stores[0],
    }))
    return { recommendPlans: recommendStores.length ? [{ recommendStores }] : [], customProducts: [] }
  },
}
