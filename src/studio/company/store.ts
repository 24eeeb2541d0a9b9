import { defineStore } from 'pinia'
import { receiveBusinessPreApi } from './api'
import { SHOOT_DRAFT } from './shootRequest'
import type { CompanyBenefit } from './records'

type Benefits = Record<string, CompanyBenefit[]>

/** Benefits by order number: those on offer and those already claimed. */
export const useCompanyBenefits = defineStore('activity', {
  state: () => ({ activityMap: {} as Benefits, recivedActivityMap: {} as Benefits }),
  userFields: ['activityMap', 'recivedActivityMap'],
  // in a tab that the browser has restored, the way to the announcement loads the app anew
  snapshot: { restore: ['recivedActivityMap'], drafts: ['recivedActivityMap'] },

  actions: {
    async receiveBusinessPre({ item, orderNum }: { item: CompanyBenefit[]; orderNum: string }) {
      await receiveBusinessPreApi({ orderNum, item })
      this.recivedActivityMap[orderNum] = [...(this.recivedActivityMap[orderNum] ?? []), ...item]
    },
  },
})

const CONTACT = ['companyName', 'contactName', 'contactPhone', 'remark'] as const

/** Contact data, kept while the customer goes back to step 1 or the phone closes the app. */
export const useShootContact = defineStore('shootContact', {
  state: () => ({ companyName: '', contactName: '', contactPhone: '', remark: '' }),
  userFields: CONTACT,
  userStorage: [SHOOT_DRAFT],
  snapshot: { restore: CONTACT, drafts: CONTACT },
})
