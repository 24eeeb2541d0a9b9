import { defineStore } from 'pinia'
import { latest } from '@/core/latest'
import { now } from '@/core/time'
import { getCityDiscountRulesApi, getStoreProductDiscountApi } from './api'
import { type DiscountRule, isInEffect } from './records'

/** The customer may choose another city before the rules of the first one are there. */
const fetchCityRules = latest(getCityDiscountRulesApi)

export const useDiscountRules = defineStore('discountRule', {
  state: () => ({
    /** As loaded, also those that are not in effect. */
    cityDiscountRules: [] as DiscountRule[],
    /** The same by store. */
    discountRule: {} as Record<string, DiscountRule[]>,
  }),
  snapshot: { restore: ['cityDiscountRules'] },

  actions: {
    /** The rules of this moment, of a store or else of the city: they come and go with the clock. */
    getDiscountRule(storeId?: number | string) {
      const rules = storeId ? (this.discountRule[storeId] ?? []) : this.cityDiscountRules
      return rules.filter(rule => isInEffect(rule, now()))
    },
    async getCityDiscountRules(cityId: string) {
      const rules = await fetchCityRules(cityId, ['blue', 'gold'])
      if (rules) this.cityDiscountRules = rules
    },
    async getProdDiscountRule(storeId: number | string) {
      this.discountRule[storeId] = await getStoreProductDiscountApi(storeId)
    },
  },
})
