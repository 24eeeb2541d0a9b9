import { groupBy, uniq } from 'es-toolkit'
import type { MatchReply } from '../../src/studio/reservation/plans'
import type { Chain } from '../data'
import type { Replies } from '../reply'
import { storeBy } from './city'
import { shotAt } from './storeTimes'

interface Item {
  productId: number
  subPackageId?: number
}

/** The products of one brand line, and its stores by distance. */
interface Line {
  products: Item[]
  stores: { storeId: number; distance: number }[]
}

/** Proposes how to spread products over several stores. */
export const storePlans: Replies = {
  'POST /appointment_platform/shop_cart/multi_match_stores': ({ chain, data }): MatchReply => {
    const lines: Line[] = [
      { products: data.blueProducts, stores: data.blueStores },
      { products: data.goldProducts, stores: data.goldStores },
    ].filter(({ products }) => products.length)
    const isPossible = (plan: ReturnType<typeof visitOf>[]) =>
      plan.length > 0 && plan.every(({ stores }) => stores.length)

    const together = lines.map(line => visitOf(chain, line))
    if (together.length === 1 && isPossible(together))
      return { recommendPlans: [{ recommendStores: together }] }

    const elsewhere = lines.map(line => visitOf(chain, line, 1))
    const apart = lines.flatMap(line =>
      inseparableProducts(line).map(products => visitOf(chain, { ...line, products })),
    )
    const plans = [together, elsewhere, apart].filter(isPossible)
    return {
      recommendPlans: plans.map(plan => ({ recommendStores: plan, isCustomStore: plan === apart })),
      customProducts: lines.flatMap(({ products, stores }) =>
        stores.map(({ storeId }) => ({
          storeId,
          ...idsOf(shotAt(chain, storeBy(chain, storeId), products)),
        })),
      ),
    }
  },
}

/** Products that must be shot together: a package, or a single product. */
const inseparableProducts = ({ products }: Line) =>
  Object.values(groupBy(products, ({ productId, subPackageId }) => subPackageId || productId))

const idsOf = (products: Item[]) => ({
  productIds: products.filter(({ subPackageId }) => !subPackageId).map(({ productId }) => productId),
  subPackageIds: uniq(products.flatMap(({ subPackageId }) => subPackageId || [])),
})

/** One visit for all products in the nearest suitable store (`rank` 0) or the next one. */
function visitOf(chain: Chain, { products, stores: all }: Line, rank = 0) {
  const stores = all.filter(
    ({ storeId }) => shotAt(chain, storeBy(chain, storeId), products).length === products.length,
  )
  const { productIds, subPackageIds } = idsOf(products)
  return {
    productIds,
    packages: subPackageIds.map(subPackageId => ({ subPackageId })),
    stores,
    recommendStore: { storeId: (stores[rank] ?? stores[0])?.storeId },
  }
}
