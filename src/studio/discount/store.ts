import { defineStore } from 'pinia'
import { now } from '@/core/time'
import { APP_LINES } from '../brands/records'
import { useCity } from '../city/store'
import { getCityDiscountRulesApi, getStoreProductDiscountApi } from './api'
import { type DiscountRule, isInEffect } from './records'

export const useDiscountRules = defineStore('discountRule', {
  state: () => ({
    /** All rules, including those that are not in effect now. */
    cityDiscountRules: [] as DiscountRule[],
    /** The city of `cityDiscountRules`. Empty until they are loaded. */
    rulesCity: '',
    /** All rules by store id. */
    discountRule: {} as Record<string, DiscountRule[]>,
  }),
  snapshot: { restore: ['cityDiscountRules', 'rulesCity'] },

  actions: {
    /** The rules in effect now, for a store or the current city. */
    getDiscountRule(storeId?: number | string) {
      const rules = storeId ? (this.discountRule[storeId] ?? []) : this.cityDiscountRules
      return rules.filter(rule => isInEffect(rule, now()))
    },
    /** Returns the rules of any city without storing them. */
    async fetchCityRules(rulesCity: string) {
      return { rulesCity, cityDiscountRules: await getCityDiscountRulesApi(rulesCity, APP_LINES) }
    },
    async getCityDiscountRules(cityId: string) {
      const rules = await this.fetchCityRules(cityId)
      // ignore the reply when the customer has changed the city
      if (useCity().currentCity().code === cityId) this.$patch(rules)
    },
    /** Loads the rules of the current city if needed. Without them, prices would be too high. */
    async needCityRules() {
      const { code } = useCity().currentCity()
      if (code && code !== this.rulesCity) await this.getCityDiscountRules(code)
    },
    async getProdDiscountRule(storeId: number | string) {
      this.discountRule[storeId] = await getStoreProductDiscountApi(storeId)
    },
  },
})
