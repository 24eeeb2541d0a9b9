import { defineStore } from 'pinia'
import { storage } from '@/core/storage'
import type { StoreType } from '../brands/records'
import { useCity } from '../city/store'
import { useUser } from '../user/store'
import { getBrandShopCartCountApi } from './api'

const STORED_COUNT = 'shopCartTotalCount'

export const useCart = defineStore('shopCart', {
  state: () => ({
    /** The line of the product that is being added. */
    addBrand: '' as StoreType | '',
    /** The number on the cart's badge. */
    totalShopCartCount: 0,
  }),
  snapshot: { restore: [] },
  userFields: ['addBrand', 'totalShopCartCount'],
  userStorage: ['activeShopCartIds', STORED_COUNT],

  actions: {
    async getShopCartTotalCount() {
      if (!useUser().isLoggedIn) return
      this.totalShopCartCount = await getBrandShopCartCountApi(useCity().currentCity().code)
      storage.set(STORED_COUNT, this.totalShopCartCount)
    },
  },
})
