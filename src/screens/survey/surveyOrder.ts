import { storage } from '@/core/storage'

const KEY = 'sn_order'

/** The questionnaire's address has no order number, so the invitation saves it. */
export const saveSurveyOrder = (orderNum: string) => storage.set(KEY, orderNum)
export const surveyOrder = () => storage.get<string>(KEY) ?? ''
