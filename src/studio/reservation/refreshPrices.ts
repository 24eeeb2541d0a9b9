import { isEmptyObject, uniq } from 'es-toolkit'
import { handleNodeMapOneNode } from '../olderCatalogue'
import { priceNodes } from '../price/price'
import { useProducts } from '../product/store'
import { getShopCartSkusApi } from '../sku/api'
import { priceRows } from './reserve'
import { useReservation } from './store'

/** Loads the prices of the current booking again. They count from the next choice of a time. */
export async function refreshPrices() {
  const reservation = useReservation()
  const { mode, reserveOrderList, priceAdjustMap } = reservation
  const [booking] = reserveOrderList
  // an employee has promised the price
  if (!booking?.storeType || mode.from === 'staff') return
  const { cityId, storeType: brand } = booking
  const products = reserveOrderList.flatMap(each => each.products).filter(({ isEntity }) => !isEntity)

  if (isEmptyObject(priceAdjustMap)) {
    const nodeIds = uniq(products.flatMap(({ categoryId }) => categoryId ?? []))
    const load = (nodeId: number) => useProducts().fetchNodeDetail({ nodeId, cityId, brand })
    const nodeMaps = (await Promise.all(nodeIds.map(load))).map(node => handleNodeMapOneNode(node).nodeMap)
    reservation.reserveNodeMap = Object.assign({}, reservation.reserveNodeMap, ...nodeMaps)
    return
  }
  const skus = await getShopCartSkusApi({ brand, cityId, skuIds: products.map(({ productId }) => productId) })
  reservation.reserveNodeMap = { ...reservation.reserveNodeMap, ...priceNodes(skus, 'area') }
  reservation.priceAdjustMap = { ...reservation.priceAdjustMap, ...priceRows(skus) }
}
