import { defineStore } from 'pinia'
import { type CompanyBenefit, receiveBusinessPreApi } from './api'

type Benefits = Record<string, CompanyBenefit[]>

/** What a company's order brings the customer, by order number. */
export const useCompanyBenefits = defineStore('activity', {
  state: () => ({ activityMap: {} as Benefits, recivedActivityMap: {} as Benefits }),
  userFields: ['activityMap', 'recivedActivityMap'],

  actions: {
    addOffered(orderNum: string, benefits: CompanyBenefit[]) {
      add(this.activityMap, orderNum, benefits)
    },
    async receiveBusinessPre({ item, orderNum }: { item: CompanyBenefit[]; orderNum: string }) {
      const { msg } = await receiveBusinessPreApi({ orderNum, item })
      add(this.recivedActivityMap, orderNum, item)
      return msg
    },
  },
})

function add(map: Benefits, orderNum: string, benefits: CompanyBenefit[]) {
  map[orderNum] = [...(map[orderNum] ?? []), ...benefits]
}
