import { defineStore } from 'pinia'
import { now } from '@/core/time'
import { useCity } from '../city/store'
import { getCityDiscountRulesApi, getStoreProductDiscountApi } from './api'
import { type DiscountRule, isInEffect } from './records'

export const useDiscountRules = defineStore('discountRule', {
  state: () => ({
    /** As loaded, also those that are not in effect. */
    cityDiscountRules: [] as DiscountRule[],
    /** The code of that city; empty until its rules have come. */
    rulesCity: '',
    /** Each store's rules as loaded. */
    discountRule: {} as Record<string, DiscountRule[]>,
  }),
  snapshot: { restore: ['cityDiscountRules', 'rulesCity'] },

  actions: {
    /** The rules of this moment, of a store or else of the city: they come and go with the clock. */
    getDiscountRule(storeId?: number | string) {
      const rules = storeId ? (this.discountRule[storeId] ?? []) : this.cityDiscountRules
      return rules.filter(rule => isInEffect(rule, now()))
    },
    /** For the caller alone: the store keeps those of the city in use. */
    async fetchCityRules(rulesCity: string) {
      return { rulesCity, cityDiscountRules: await getCityDiscountRulesApi(rulesCity, ['blue', 'gold']) }
    },
    async getCityDiscountRules(cityId: string) {
      const rules = await this.fetchCityRules(cityId)
      // the customer may have chosen another one meanwhile
      if (useCity().currentCity().code === cityId) this.$patch(rules)
    },
    /** Without them a booking would begin at too high a price. */
    async needCityRules() {
      const { code } = useCity().currentCity()
      if (code && code !== this.rulesCity) await this.getCityDiscountRules(code)
    },
    async getProdDiscountRule(storeId: number | string) {
      this.discountRule[storeId] = await getStoreProductDiscountApi(storeId)
    },
  },
})
