import { defineStore } from 'pinia'
import { markRaw } from 'vue'
import type { ReservedSelection } from '../reservation/bookings'
import type { ConfirmedChoice } from '../sku/pricing'

/** A product that was chosen for a slot. */
export interface PackagePick {
  groupId: number
  spuId: number
  defaultSkuId: number
  selectName: string[]
  selectorConditions: string[]
  price: number
  /** False once the customer has replaced it by other options or another product. */
  isActive: boolean
  /** With the ids of package and sub-package. */
  skuData: ReservedSelection
}

interface SlotPlace {
  packageId: number
  subPackageId: number
  groupId: number
}

export const usePackagePicks = defineStore('packageStore', {
  state: () => ({ selectPackageList: [] as PackagePick[] }),
  snapshot: { restore: [] },

  actions: {
    /** Saves a confirmed selection for a slot. */
    fill({ groupId, ...place }: SlotPlace, { skus: [sku], price, selection }: ConfirmedChoice) {
      const others = this.selectPackageList.map(pick => {
        const isSameSlot = pick.groupId === groupId && pick.skuData.subPackageId === place.subPackageId
        return isSameSlot && pick.spuId === sku.spuId ? { ...pick, isActive: false } : pick
      })
      const pick: PackagePick = {
        groupId,
        spuId: sku.spuId,
        defaultSkuId: sku.skuId,
        selectName: sku.selectorName,
        selectorConditions: sku.selectorConditions,
        price: price.price,
        isActive: true,
        skuData: { ...place, selection: markRaw(selection) },
      }
      this.selectPackageList = [...others, pick]
    },
  },
})
