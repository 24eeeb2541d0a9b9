import { defineStore } from 'pinia'
import { markRaw } from 'vue'
import type { ReservedSelection } from '../reservation/bookings'
import type { ConfirmedChoice } from '../sku/pricing'

/** A product that was chosen for a slot of a sub-package. */
export interface PackagePick {
  groupId: number
  spuId: number
  defaultSkuId: number
  selectName: string[]
  selectorConditions: string[]
  price: number
  /** An earlier choice of the same product stays, but no longer counts. */
  isActive: boolean
  /** Names the package and the sub-package as well. */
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
    /** Fills a slot with what was confirmed in the option sheet. */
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
