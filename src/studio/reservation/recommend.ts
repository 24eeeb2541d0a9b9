import { uniqBy } from 'es-toolkit'
import type { Product } from '../olderCatalogue'
import type { ReserveProduct } from './records'

type Booked = Pick<ReserveProduct, 'productId' | 'categoryId' | 'subPackageId' | 'isEntity'> & {
  isElse?: boolean
}

/**
 * Other products from the booking's categories that the store can also shoot.
 * @unused
 */
export function getRecommendList(
  products: Booked[],
  storeId: number,
  getNodeById: (id: number) => Product | undefined,
) {
  const chosen = products
    .filter(({ isElse, subPackageId, isEntity }) => !isElse && !subPackageId && !isEntity)
    .map(({ productId }) => productId)
  if (!chosen.length) return []
  const siblings = products.flatMap(({ categoryId = 0 }) => getNodeById(categoryId)?.children ?? [])
  return uniqBy(siblings, ({ id }) => id).filter(
    ({ id, saleStores, isEntity }) => !chosen.includes(id) && saleStores.includes(storeId) && !isEntity,
  )
}
