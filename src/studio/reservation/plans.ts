import { groupBy, orderBy, uniq } from 'es-toolkit'
import { randomId } from '@/core/random'
import type { PackageRule } from '../price/records'
import type { Store } from '../store/records'
import {
  type ChosenProduct,
  handleShopCartRetailToReserveProduct,
  handleShopCartToReserveProduct,
  type ShopCartRetailSku,
} from './bookings'
import { type CandidateStore, newReserveOrder, type ReserveOrder, type ReserveProduct } from './records'

/** Proposals to spread products over several stores. */
export interface MatchReply {
  /** Best first. */
  recommendPlans?: PlanReply[]
  customProducts?: (StoreAbility & { storeId: number })[]
}

interface PlanReply {
  /** Marks the plan that the custom plan starts from. */
  isCustomStore?: boolean
  recommendStores: PlanEntryReply[]
}

interface PlanEntryReply {
  productIds: number[]
  packages: { subPackageId: number }[]
  stores: { storeId: number; distance?: number; tags?: string[]; weight?: number }[]
  recommendStore: { storeId?: number }
}

/** The products that a store can shoot. */
interface StoreAbility {
  productIds: number[]
  subPackageIds: number[]
}

/** One booking of a plan. */
export interface ReservePlanItem extends ReserveOrder {
  price: number
  discount: number
  /** Its position in the plan. */
  sort?: number
}

interface PlanRequest {
  products: ChosenProduct[]
  retailSkus: ShopCartRetailSku[]
  stores: Store[]
  cityId: string
  /** Set when the customer has already chosen the store. */
  storeId?: number
}

export const handleMultiPlanList = (plans: PlanReply[], request: PlanRequest): ReservePlanItem[][] =>
  plans.map(({ recommendStores }) => {
    const items = recommendStores.map(entry => toPlanItem(entry, request))
    return items.length > 1 ? handleSameStorePlan(items) : items
  })

function toPlanItem(
  { productIds, packages, stores: candidates, recommendStore }: PlanEntryReply,
  { products, retailSkus, stores, cityId, storeId }: PlanRequest,
): ReservePlanItem {
  const inPackage = (subPackageId?: number) => packages.some(entry => entry.subPackageId === subPackageId)
  const storeList = candidates.flatMap((candidate): CandidateStore[] => {
    const store = stores.find(({ id }) => id === candidate.storeId)
    return store ? [{ ...candidate, name: store.name, type: store.type, priceAreaId: store.priceAreaId }] : []
  })
  const chosen =
    storeList.find(store => store.storeId === (storeId ?? recommendStore.storeId)) ?? storeList[0]
  return {
    ...newReserveOrder({
      id: randomId(16),
      cityId,
      storeId: chosen?.storeId,
      storeType: chosen?.type ?? 'blue',
      storeList,
      products: [
        ...products
          .filter(({ id, shopCart }) => !shopCart.subPackageId && productIds.includes(id))
          .map(handleShopCartToReserveProduct),
        ...products
          .filter(({ shopCart }) => inPackage(shopCart.subPackageId))
          .map(handleShopCartToReserveProduct),
        ...retailSkus
          .filter(({ subPackageId }) => inPackage(subPackageId))
          .map(handleShopCartRetailToReserveProduct),
      ],
    }),
    price: 0,
    discount: 0,
  }
}

/** Gives each booking a different store, since products in the same store need only one booking. */
export function handleSameStorePlan<Item extends ReservePlanItem>(items: Item[]): Item[] {
  const fixed = new Set(items.filter(({ storeList }) => storeList.length === 1).map(({ storeId }) => storeId))
  const taken = new Map<number | undefined, Set<number>>()
  const byStore = groupBy(items, ({ storeId }) => String(storeId))

  return items.map((item, sort) => {
    const free = item.storeList.filter(({ storeId }) => !fixed.has(storeId))
    // keep the store when all others are taken
    const storeList = item.storeList.length > 1 && free.length ? free : item.storeList
    if (byStore[String(item.storeId)].length === 1) return { ...item, sort, storeList }

    const takenHere = taken.get(item.storeId) ?? new Set()
    taken.set(item.storeId, takenHere)
    const store = storeList.find(({ storeId }) => !takenHere.has(storeId))
    if (!store) return { ...item, sort, storeList }
    takenHere.add(store.storeId)
    return { ...item, sort, storeList, storeId: store.storeId, storeType: store.type }
  })
}

/** The products of a sub-package, which are shot together. */
interface PackageGroup {
  subPackageId: number
  productName: string
  img: string
  products: ReserveProduct[]
}

/** A booking of the custom plan, with everything that its store can shoot. */
export interface CustomPlanItem extends ReservePlanItem {
  storeList: (CandidateStore & StoreAbility)[]
  subPackages: PackageGroup[]
  selectedProdIds: number[]
  selectedSubPackageIds: number[]
}

export type BookedPackage = PackageRule & { imgForShow?: string }

export function handleCustomPlan(
  capabilities: NonNullable<MatchReply['customProducts']>,
  items: ReservePlanItem[],
  packages: BookedPackage[],
): CustomPlanItem[] {
  const all = items.flatMap(({ products }) => products)
  const groups = packageGroups(all, packages)
  const abilityOf = (storeId?: number): StoreAbility => {
    const { productIds = [], subPackageIds = [] } =
      capabilities.find(entry => entry.storeId === storeId) ?? {}
    return { productIds, subPackageIds }
  }
  const contains = (some: number[], wanted: number[]) => wanted.every(id => some.includes(id))

  return items.map(item => {
    const { productIds, subPackageIds } = abilityOf(item.storeId)
    const packaged = item.products.filter(({ subPackageId }) => subPackageId)
    return {
      ...item,
      products: all.filter(({ subPackageId, productId }) => !subPackageId && productIds.includes(productId)),
      subPackages: groups.filter(({ subPackageId }) => subPackageIds.includes(subPackageId)),
      selectedProdIds: item.products
        .filter(({ subPackageId }) => !subPackageId)
        .map(product => product.productId),
      selectedSubPackageIds: uniq(packaged.map(({ subPackageId }) => subPackageId!)),
      storeList: item.storeList
        .map(store => ({ ...store, ...abilityOf(store.storeId) }))
        .filter(
          store =>
            contains(store.productIds, productIds) &&
            (!packaged.length || contains(store.subPackageIds, subPackageIds)),
        ),
    }
  })
}

/** Groups products by sub-package. */
export function packageGroups(products: ReserveProduct[], packages: BookedPackage[]): PackageGroup[] {
  const bySubPackage = groupBy(
    products.filter(({ subPackageId }) => subPackageId),
    ({ subPackageId }) => subPackageId!,
  )
  const groups = Object.entries(bySubPackage).map(([id, group]) => {
    const known = packages.find(entry => entry.id === Number(id))
    return {
      subPackageId: Number(id),
      productName: `${known?.name ?? ''}套餐`,
      img: known?.imgForShow ?? '',
      products: group,
    }
  })
  return orderBy(groups, ['subPackageId'], ['asc'])
}
