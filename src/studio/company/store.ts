import { defineStore } from 'pinia'
import { receiveBusinessPreApi } from './api'
import type { CompanyBenefit } from './records'

type Benefits = Record<string, CompanyBenefit[]>

/** What a company's order offers the customer, and what they have claimed of it, by order number. */
export const useCompanyBenefits = defineStore('activity', {
  state: () => ({ activityMap: {} as Benefits, recivedActivityMap: {} as Benefits }),
  userFields: ['activityMap', 'recivedActivityMap'],

  actions: {
    async receiveBusinessPre({ item, orderNum }: { item: CompanyBenefit[]; orderNum: string }) {
      await receiveBusinessPreApi({ orderNum, item })
      this.recivedActivityMap[orderNum] = [...(this.recivedActivityMap[orderNum] ?? []), ...item]
    },
  },
})

/** Who asks for a company shoot: kept while the customer goes back to correct what they want. */
export const useShootContact = defineStore('shootContact', {
  state: () => ({ companyName: '', contactName: '', contactPhone: '', remark: '' }),
  userFields: ['companyName', 'contactName', 'contactPhone', 'remark'],
})
