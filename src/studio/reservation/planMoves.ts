import { uniqBy } from 'es-toolkit'
import { type CustomPlanItem, handleSameStorePlan, type ReservePlanItem } from './plans'
import type { CandidateStore } from './records'

// @unused Only for `MultiStoreScheme.vue`, which no page opens.

// Changes to a plan. Each returns a new plan.

const atStore = <Item extends ReservePlanItem>(item: Item, store?: CandidateStore): Item =>
  store ? { ...item, storeId: store.storeId, storeType: store.type } : item

/** Changes the store of a booking. If another booking has that store, it moves to its first free one. */
export function changeStore<Item extends ReservePlanItem>(
  plan: Item[],
  index: number,
  storeId: number,
): Item[] {
  if (plan[index].storeId === storeId) return plan
  const used = plan.map((item, place) => (place === index ? storeId : item.storeId))
  return plan.map((item, place) => {
    if (place === index)
      return atStore(
        item,
        item.storeList.find(store => store.storeId === storeId),
      )
    return item.storeId === storeId
      ? atStore(
          item,
          item.storeList.find(store => !used.includes(store.storeId)),
        )
      : item
  })
}

/** The id of a product, or of a sub-package. */
export interface Movable {
  kind: 'selectedProdIds' | 'selectedSubPackageIds'
  id: number
}

/**
 * Moves a product or package to another booking. Both bookings then offer the stores that can shoot their
 * products.
 */
export function moveTo(
  plan: CustomPlanItem[],
  target: number,
  { kind, id }: Movable,
  original: CustomPlanItem[],
) {
  const stores = uniqBy(
    original.flatMap(({ storeList }) => storeList),
    ({ storeId }) => storeId,
  )
  const currentStore = ({ storeId }: CustomPlanItem) => stores.filter(store => store.storeId === storeId)
  const moved = plan.map((before, index) => {
    const others = before[kind].filter(other => other !== id)
    const item = { ...before, [kind]: index === target ? [...others, id] : others }
    const suitable = stores.filter(
      ({ productIds, subPackageIds }) =>
        item.selectedProdIds.every(wanted => productIds.includes(wanted)) &&
        item.selectedSubPackageIds.every(wanted => subPackageIds.includes(wanted)),
    )
    const storeList = suitable.length ? suitable : currentStore(item)
    return atStore(
      { ...item, storeList },
      storeList.find(({ storeId }) => storeId === item.storeId) ?? storeList[0],
    )
  })
  return handleSameStorePlan(moved).map(item => ({
    ...item,
    storeList: uniqBy([...item.storeList, ...currentStore(item)], ({ storeId }) => storeId),
  }))
}

/** A booking of the custom plan, reduced to the products assigned to it. */
export const withAssignedProducts = ({
  subPackages,
  selectedProdIds,
  selectedSubPackageIds,
  ...item
}: CustomPlanItem): ReservePlanItem => ({
  ...item,
  products: [
    ...item.products.filter(({ productId }) => selectedProdIds.includes(productId)),
    ...subPackages
      .filter(({ subPackageId }) => selectedSubPackageIds.includes(subPackageId))
      .flatMap(({ products }) => products),
  ],
})

/** Removes bookings without products, and offers each store for one booking only. */
export function confirmedPlan(plan: ReservePlanItem[]) {
  const items = plan.filter(({ products }) => products.length)
  const used = items.map(({ storeId }) => storeId)
  return items.map(item => ({
    ...item,
    storeList: item.storeList.filter(({ storeId }) => storeId === item.storeId || !used.includes(storeId)),
  }))
}
