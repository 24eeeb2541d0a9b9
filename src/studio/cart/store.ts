import { difference, isEqual, union } from 'es-toolkit'
import { defineStore } from 'pinia'
import { isRefusal } from '@/core/apiError'
import { keepTrying } from '@/core/keepTrying'
import { latest } from '@/core/latest'
import { loadAnew } from '@/core/loadAnew'
import { silently } from '@/core/request'
import { storage } from '@/core/storage'
import { untilKnown } from '@/core/untilKnown'
import type { StoreType } from '../brands/records'
import { useCity } from '../city/store'
import type { SkuChoice } from '../sku/records'
import { useUser } from '../user/store'
import {
  addShopCartApi,
  type CartPlace,
  deleteShopCartApi,
  getBrandShopCartDataByCityId,
  getBrandShopCartCountApi,
  getShopCartNumByBrandModule,
} from './api'

const STORED_COUNT = 'shopCartTotalCount'
const CHECKED = 'activeShopCartIds'
/** Entries that were ordered, and must still be removed. */
const ORDERED = 'orderedShopCarts'

interface OrderedEntries {
  place: CartPlace
  ids: number[]
}
const orderedEntries = () => storage.get<OrderedEntries[]>(ORDERED) ?? []

/** Ignores the reply for a city that is no longer current. */
const fetchCount = latest(getBrandShopCartCountApi)

export const useCart = defineStore('shopCart', {
  state: () => ({
    /** The line of the latest entry. */
    addBrand: '' as StoreType | '',
    totalShopCartCount: 0,
    /** The city of `totalShopCartCount`. */
    countedCity: '',
    /** Checked entries of all lines. They stay checked between visits. */
    checkedIds: storage.get<number[]>(CHECKED) ?? [],

    // always empty; outside scripts that read the saved state expect these fields
    hasLoaded: false,
    list: [],
    prodList: [],
    retailSkuList: [],
    subPackageMap: [],
    checkedList: [],
  }),
  snapshot: { restore: [] },
  userFields: ['addBrand', 'totalShopCartCount', 'countedCity', 'checkedIds'],
  userStorage: [CHECKED, STORED_COUNT, ORDERED],

  getters: {
    /** The number on the cart icon. */
    badge: state => (useUser().isLoggedIn ? state.totalShopCartCount : 0),
  },

  actions: {
    async getShopCartTotalCount() {
      if (!useUser().isLoggedIn) return
      const city = useCity().currentCity().code
      const count = await silently(() => fetchCount(city))
      if (count === undefined) return
      this.totalShopCartCount = count
      this.countedCity = city
      storage.set(STORED_COUNT, this.totalShopCartCount)
    },

    /** Checks or unchecks entries. */
    setCheckList(ids: number[], checked: boolean) {
      const after = checked ? union(ids, this.checkedIds) : difference(this.checkedIds, ids)
      if (after.length === this.checkedIds.length) return
      this.checkedIds = after
      storage.set(CHECKED, this.checkedIds)
    },

    /** Adds a choice to the cart and checks it. */
    async addShopCart(params: CartPlace & { skus: SkuChoice[] }) {
      let before = Infinity
      const add = () => {
        if (this.countedCity === params.cityId) before = this.totalShopCartCount
        return addShopCartApi(params)
      }
      const hasArrived = async () => {
        await this.getShopCartTotalCount()
        return this.totalShopCartCount > before
      }
      const added = (await untilKnown('cart', add, hasArrived)) ?? true
      if (added) {
        this.addBrand = params.brand
        void loadAnew(() => this.checkAdded(params))
      }
      return added
    },
    async checkAdded({ skus, ...place }: CartPlace & { skus: SkuChoice[] }) {
      const [entries] = await Promise.all([getBrandShopCartDataByCityId(place), this.getShopCartTotalCount()])
      const added = entries.filter(({ product }) => skus.some(({ skuId }) => skuId === product.id))
      this.setCheckList(
        added.map(({ shopCartId }) => shopCartId),
        true,
      )
    },

    async deleteShopCart(place: CartPlace, shopCartIds: number[]) {
      try {
        await deleteShopCartApi({ ...place, deleteType: 'id', shopCartIds })
        this.setCheckList(shopCartIds, false)
      } finally {
        // the entries may be deleted even if the answer was lost
        await loadAnew(this.getShopCartTotalCount)
      }
    },
    /** Removes ordered entries. If that fails, it is done when the network or the customer is back. */
    removeOrdered(place: CartPlace, ids: number[]) {
      this.setCheckList(ids, false)
      storage.set(ORDERED, [...orderedEntries(), { place, ids }])
      return keepTrying(this.tidyUp)
    },
    /** Removes the ordered entries that are left, and counts the others. */
    async tidyUp() {
      for (const { place, ids } of orderedEntries()) {
        const removal = deleteShopCartApi({ ...place, deleteType: 'id', shopCartIds: ids })
        await removal.catch(failure => isRefusal(failure) || Promise.reject(failure))
        storage.set(
          ORDERED,
          orderedEntries().filter(entries => !isEqual(entries.ids, ids)),
        )
      }
      await this.getShopCartTotalCount()
    },
    async clearShopCart(brands: StoreType[], cityId: string) {
      const clear = () =>
        Promise.all(brands.map(brand => deleteShopCartApi({ brand, cityId, deleteType: 'all' })))
      const hasArrived = async () => !(await getShopCartNumByBrandModule({ cityId, brands })).length
      try {
        // a late one would also delete what is added after it
        await untilKnown('cart', clear, hasArrived)
        this.setCheckList(this.checkedIds, false)
      } finally {
        await loadAnew(this.getShopCartTotalCount)
      }
    },
  },
})
