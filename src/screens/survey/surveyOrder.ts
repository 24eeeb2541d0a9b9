import { storage } from '@/core/storage'
import { tabStorage } from '@/core/tabStorage'

const KEY = 'sn_order'

/**
 * The questionnaire's address has no order number, so the invitation saves it, also for each tab: the links for two
 * orders can be open at the same time.
 */
export function saveSurveyOrder(orderNum: string) {
  storage.set(KEY, orderNum)
  tabStorage.set(KEY, orderNum)
}
export const surveyOrder = () => tabStorage.get<string>(KEY) ?? storage.get<string>(KEY) ?? ''
