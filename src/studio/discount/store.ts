import { defineStore } from 'pinia'
import { latest } from '@/core/latest'
import { getCityDiscountRulesApi, getStoreProductDiscountApi } from './api'
import { type DiscountRule, isInEffect } from './records'

/** The customer may choose another city before the rules of the first one are there. */
const fetchCityRules = latest(getCityDiscountRulesApi)

export const useDiscountRules = defineStore('discountRule', {
  state: () => ({
    /** What was in effect in the city when it was loaded. */
    cityDiscountRules: [] as DiscountRule[],
    /** Each store's rules as loaded. */
    discountRule: {} as Record<string, DiscountRule[]>,
  }),
  snapshot: { restore: ['cityDiscountRules'] },

  actions: {
    /** The store's rules of this moment: they come and go with the clock. */
    getDiscountRule(storeId: number | string) {
      return (this.discountRule[storeId] ?? []).filter(rule => isInEffect(rule, Date.now()))
    },
    async getCityDiscountRules(cityId: string) {
      const rules = await fetchCityRules(cityId, ['blue', 'gold'])
      if (rules) this.cityDiscountRules = rules.filter(rule => isInEffect(rule, Date.now()))
    },
    async getProdDiscountRule(storeId: number | string) {
      this.discountRule[storeId] = await getStoreProductDiscountApi(storeId)
    },
  },
})
