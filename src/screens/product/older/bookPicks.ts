import { uniq } from 'es-toolkit'
import { ApiError } from '@/core/apiError'
import { monitor } from '@/core/monitor'
import { appRouter } from '@/core/navigation/appRouter'
import { unlessLeft } from '@/core/navigation/presence'
import { presenceInSheet } from '@/core/navigation/presenceInSheet'
import { preloadRoute } from '@/core/navigation/screens'
import { toast, withLoading } from '@/core/notices'
import { randomId } from '@/core/random'
import {
  handleShopCartData,
  type Product,
  productsOf,
  type ShopCartItem,
  type SubPackage,
} from '@/studio/olderCatalogue'
import { checkProductCouldOccupyApi } from '@/studio/order/api'
import type { CartItem } from '@/studio/price/records'
import type { ChosenProduct, ShopCartRetailSku } from '@/studio/reservation/bookings'
import { getMultiMatchStores, NO_STORE_FOUND } from '@/studio/reservation/matchStores'
import type { ReservePlanItem } from '@/studio/reservation/plans'
import { isStandalone } from '@/studio/reservation/records'
import { MOST_PRODUCTS, offerHotline, openTimePage } from '@/studio/reservation/reserve'
import { useReservation } from '@/studio/reservation/store'
import { fetchStoreInfoApi } from '@/studio/store/api'
import { useStores } from '@/studio/store/store'
import type { Link } from './link'

/** The picks to book. */
export interface BookingRequest {
  items: ShopCartItem[]
  /** The package of the picks, and its goods. */
  subPackage?: SubPackage
  retailSkus?: Omit<ShopCartRetailSku, 'shopCartId'>[]
}

/** The number of shoots: a package counts as one, goods do not count. */
export const bookingUnits = (items: readonly CartItem[]) =>
  items.filter(isStandalone).length +
  uniq(items.flatMap(({ isEntity, subPackageId }) => (!isEntity && subPackageId) || [])).length

/**
 * Opens the page for store and time. False when that is not possible, which a message has told, or when the
 * customer has closed the picker.
 */
export async function bookPicks(request: BookingRequest, node: Product, { brand = 'blue', storeId }: Link) {
  const isHere = presenceInSheet()
  const units = bookingUnits(request.items)
  preloadRoute(storeId ? 'storeReserveTime' : 'reserveTime')
  try {
    const isTooMuch = !storeId && units > MOST_PRODUCTS
    const plan = isTooMuch ? undefined : await withLoading('加载中', () => findPlan(request, node, storeId))
    if (!isHere()) return false
    if (!plan) {
      void offerHotline()
      return false
    }
    // `getMultiMatchStores` has already saved the plans, prices and rules
    useReservation().reserveOrderList = !storeId && units > 1 ? [asOneBooking(plan)] : plan
  } catch (failure) {
    const { message } = failure as Error
    if (!(failure instanceof ApiError)) monitor.onReservationError({ nodeId: node.id, message })
    if (isHere()) toast(message)
    return false
  }
  if (storeId) void appRouter.push('storeReserveTime', { brand, storeId })
  else openTimePage(brand, units)
  return true
}

/** The best plan for the shoots. Undefined when there are too many. */
async function findPlan(
  { items, subPackage, retailSkus = [] }: BookingRequest,
  node: Product,
  storeId?: number,
) {
  const known = [node, ...(subPackage?.categoryList ?? [])].flatMap(productsOf)
  const products = items.map((item): ChosenProduct => ({
    ...handleShopCartData(
      known.find(({ id }) => id === item.productId)!,
      item,
    ),
    subpackageName: subPackage?.name,
    subpackageImg: subPackage?.imgForShow,
  }))

  const productGroup = products.map(({ shopCart }) => shopCart)
  const store = storeId ? await unlessLeft(findStore(storeId)) : undefined
  const { id } = store ?? useStores().storesByType('blue')[0] ?? {}
  if (!(await unlessLeft(checkProductCouldOccupyApi({ storeId: id, productGroup })))) return undefined

  await getMultiMatchStores({
    products,
    retailSkus: retailSkus.map(sku => ({ ...sku, shopCartId: randomId(16) })),
    subPackages: subPackage ? [subPackage] : [],
    store,
  })
  const [best] = useReservation().multiReservePlanList
  if (storeId && !(best.length && best.every(booking => booking.storeId === storeId)))
    throw new ApiError(NO_STORE_FOUND)
  if (!best.length) throw new ApiError('获取产品数据失败')
  return best
}

/** The store can be in another city. */
const findStore = async (storeId: number) =>
  useStores().stores.find(({ id }) => id === storeId) ?? fetchStoreInfoApi({ storeId })

/** The next page splits the booking again if the selected store cannot shoot everything. */
const asOneBooking = (plan: ReservePlanItem[]) => ({
  ...plan[0],
  products: plan.flatMap(({ products }) => products),
  storeList: plan.flatMap(({ storeList }) => storeList),
})
