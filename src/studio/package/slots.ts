import { sumMoney } from '@/core/money'
import { reportError } from '@/core/reportError'
import { priceCart, priceNodes } from '../price/price'
import type { PackageRule, PriceResult } from '../price/records'
import { chosenSkus, toCartItems } from '../sku/chosen'
import type { SubPackageDetail } from './records'
import type { PackagePick } from './store'

type Group = SubPackageDetail['groups'][number]

/** A product of a slot, with the customer's last choice of options. */
export type SlotProduct = Group['spuList'][number] & { pick?: PackagePick }

export interface Slot extends Group {
  spuList: SlotProduct[]
  selectNum: number
  isSelectAll: boolean
}

export type PackagePrice = Pick<PriceResult, 'price' | 'originalPrice' | 'packageDiscount' | 'totalDiscount'>

/** Puts the customer's choices into the slots, and prices them. */
export function fillSlots(
  { packageId, subPackageId, groups, maxSelect }: SubPackageDetail,
  rules: readonly PackageRule[],
  allPicks: readonly PackagePick[],
) {
  // ignore choices for other packages
  const picks = allPicks.filter(
    ({ skuData }) => skuData.packageId === packageId && skuData.subPackageId === subPackageId,
  )
  const slots = groups.map(group => fillSlot(group, picks))
  const picked = slots.flatMap(picksOf)
  const isSelectAll = picked.length > 0 && picked.length === maxSelect
  return { slots, picked, isSelectAll, price: isSelectAll ? bestPrice(picked, rules) : plainPrice(picked) }
}

const picksOf = ({ spuList }: Pick<Slot, 'spuList'>) =>
  spuList.flatMap(({ pick }) => (pick?.isActive ? pick : []))

const isFor = (pick: PackagePick, { spuId, groupId }: SlotProduct) =>
  pick.spuId === spuId && pick.groupId === groupId

/** In a full slot, a new product replaces the oldest one. */
function fillSlot(group: Group, picks: PackagePick[]): Slot {
  const slotPicks = picks.filter(pick => group.spuList.some(spu => isFor(pick, spu)))
  const active = slotPicks.filter(({ isActive }) => isActive).slice(-group.maxSelect)
  const spuList = group.spuList.map(spu => {
    const pick = slotPicks.findLast(pick => isFor(pick, spu))
    return { ...spu, pick: pick && { ...pick, isActive: active.includes(pick) } }
  })
  const selectNum = picksOf({ spuList }).length
  const isSelectAll = group.minSelect <= selectNum && selectNum <= group.maxSelect
  return { ...group, spuList, selectNum, isSelectAll }
}

/** An incomplete package has no discount. */
function plainPrice(picked: PackagePick[]): PackagePrice {
  const price = sumMoney(...picked.map(({ price }) => price))
  return { price, originalPrice: price, packageDiscount: 0, totalDiscount: 0 }
}

function bestPrice(picked: PackagePick[], packageRules: readonly PackageRule[]): PackagePrice {
  const items = picked.flatMap(({ skuData: { selection, ...place } }) =>
    toCartItems(selection).map(item => ({ ...item, ...place })),
  )
  const skus = picked.flatMap(({ skuData }) => chosenSkus(skuData.selection))
  try {
    return priceCart({ items, nodes: priceNodes(skus, 'area'), packageRules }) ?? plainPrice(picked)
  } catch (failure) {
    reportError(failure)
    // a price of 0 keeps the customer from booking it
    return plainPrice([])
  }
}
