import { last, omit } from 'es-toolkit'
import { ApiError } from '@/core/apiError'
import { unlessLeft } from '@/core/navigation/presence'
import { toast } from '@/core/notices'
import type { StoreType } from '../brands/records'
import { useCity } from '../city/store'
import { useDiscountRules } from '../discount/store'
import { handleNodeMapOneNode, handleShopCartRetailSkusToSkuMap } from '../olderCatalogue'
import type { SubPackage } from '../olderCatalogue'
import type { Store } from '../store/records'
import { useStores } from '../store/store'
import { multiMatchStoresApi } from './api'
import type { ChosenProduct, ShopCartRetailSku } from './bookings'
import { retouchedPhotos } from './orderRequest'
import { handleCustomPlan, handleMultiPlanList } from './plans'
import { useReservation } from './store'

/** In kilometres. A store within this distance is chosen without asking. */
const NEAR = 15

export const NO_STORE_FOUND = '没有可拍摄门店哦～'

interface MatchRequest {
  products: ChosenProduct[]
  retailSkus: ShopCartRetailSku[]
  subPackages?: SubPackage[]
  /** Restricts the search to this store. Default: all stores of the current city. */
  store?: Store
}

/** Finds stores for products that may need more than one. True when the customer has a choice. */
export async function getMultiMatchStores({ products, retailSkus, subPackages = [], store }: MatchRequest) {
  const stores = store ? [store] : useStores().stores
  const blue = productsWithStores(products, 'blue', stores)
  const gold = productsWithStores(products, 'gold', stores)
  // ignore the reply if the customer has left, or it would replace another booking
  const { recommendPlans = [], customProducts = [] } = await unlessLeft(
    multiMatchStoresApi({
      blueProducts: blue.products,
      blueStores: blue.stores,
      goldProducts: gold.products,
      goldStores: gold.stores,
    }),
  )
  if (!recommendPlans.length) {
    toast(NO_STORE_FOUND)
    throw new ApiError(NO_STORE_FOUND)
  }

  const plans = handleMultiPlanList(recommendPlans, {
    products,
    retailSkus,
    stores,
    cityId: store ? String(store.cityCode) : useCity().currentCity().code,
    storeId: store?.id,
  })
  const customBase = last(plans.filter((_, index) => recommendPlans[index].isCustomStore))
  const packages = subPackages.map(entry => omit(entry, ['categoryList', 'retailProductList']))
  const maps = products.map(handleNodeMapOneNode)
  useReservation().begin({
    multiReservePlanList: plans,
    customReservePlan: customBase ? handleCustomPlan(customProducts, customBase, packages) : null,
    reserveNodeMap: Object.assign({}, ...maps.map(({ nodeMap }) => nodeMap)),
    reserveRetailSkuMap: Object.assign(
      {},
      ...maps.map(({ retailSkuMap }) => retailSkuMap),
      handleShopCartRetailSkusToSkuMap(retailSkus),
    ),
    reservePackageRules: packages,
    discountRules: useDiscountRules().getDiscountRule(store?.id),
    discountStoreId: store?.id,
  })

  const [best] = plans
  const distance = best[0]?.storeList[0]?.distance ?? 0
  const isSettled = best.length === 1 && (!!store || (distance > 0 && distance <= NEAR))
  return plans.length > 1 && !isSettled
}

/** The products of a brand line with the stores that can shoot them, nearest first. */
function productsWithStores(all: ChosenProduct[], line: StoreType, stores: Store[]) {
  const products = all
    .filter(({ shopCart }) => shopCart.module === line)
    .map(({ shopCart }) => ({ ...shopCart, jxjy: retouchedPhotos(shopCart) }))
  return {
    products,
    stores: stores
      .filter(({ type, isVirtualStore }) => products.length && type === line && !isVirtualStore)
      .map(({ id, sort, distance = 0 }) => ({ storeId: id, sort, distance }))
      .sort((a, b) => (a.distance || Infinity) - (b.distance || Infinity) || b.sort - a.sort),
  }
}
