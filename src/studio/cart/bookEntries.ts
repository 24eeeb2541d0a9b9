import { last } from 'es-toolkit'
import { unlessLeft } from '@/core/navigation/presence'
import { storage } from '@/core/storage'
import { isFamilyLine } from '../brands/records'
import { useCity } from '../city/store'
import { useDiscountRules } from '../discount/store'
import { openMiniProgram } from '../links/miniPrograms'
import { priceNodes } from '../price/price'
import { isStandalone, newReserveOrder } from '../reservation/records'
import { canReserve, openTimePage, priceRows } from '../reservation/reserve'
import { useReservation } from '../reservation/store'
import { getShopCartSkusApi } from '../sku/api'
import type { Sku } from '../sku/records'
import { useStores } from '../store/store'
import type { CartEntry } from './records'

/** The SKUs of entries of one brand line, with all their prices. */
export const fetchSkusOf = (entries: CartEntry[]) =>
  getShopCartSkusApi({
    brand: entries[0].brand,
    cityId: useCity().currentCity().code,
    skuIds: entries.map(({ product }) => product.id!),
  })

/** Opens the page for store and time. False when the entries cannot be booked. */
export async function bookEntries(entries: CartEntry[], skus: Sku[], openFrom = '') {
  const [{ brand }] = entries
  const cityId = useCity().currentCity().code
  const chosen = entries.map(({ shopCartId }) => ({ shopCartId }))
  if (!(await canReserve({ brand, cityId, skus: chosen }))) return false
  if (isFamilyLine(brand)) return bookFamily(entries, openFrom)
  await unlessLeft(useDiscountRules().needCityRules())

  const products = entries.map(({ product }) => product)
  useReservation().begin({
    mode: { from: 'cart' },
    reserveOrderList: [newReserveOrder({ cityId, storeType: brand, products })],
    reserveNodeMap: priceNodes(skus, 'area'),
    priceAdjustMap: priceRows(skus),
    discountRules: useDiscountRules().getDiscountRule(),
  })
  openTimePage(brand, products.filter(isStandalone).length)
  return true
}

/** The family line books on its own pages, which read the products from the storage. */
function bookFamily(entries: CartEntry[], openFrom: string) {
  storage.set(
    'reservationList',
    entries.map(({ skus: [first] }) => first.reservation),
  )
  storage.set('priceFrom', last(entries)?.product.priceFrom ?? '')

  const stores = useStores().storesByType('family')
  if (!stores.length) return false
  const query = new URLSearchParams({ from: 'parentCart', isShopCart: 'true', openFrom })
  if (stores.length === 1) query.set('storeId', String(stores[0].id))
  const page = stores.length === 1 ? 'singleStoreSelect' : 'reviewShoot'
  openMiniProgram('family_app', `/familyReserve/pages/review/${page}/index`, String(query))
  return false
}
