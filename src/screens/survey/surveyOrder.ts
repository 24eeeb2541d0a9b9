import { storage } from '@/core/storage'

const KEY = 'sn_order'

/** The questionnaire's address does not name its order: the invitation leaves the number here. */
export const keepSurveyOrder = (orderNum: string) => storage.set(KEY, orderNum)
export const surveyOrder = () => storage.get<string>(KEY) ?? ''
