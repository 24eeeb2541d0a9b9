import { get, post } from '@/core/request'
import { type Evaluation, type LabelMap, type SubmittedAnswer, type SurveyQuestion, toPages } from './records'

const SN = '/appointment_platform/question/sn'
const TICKETS = '/zeva_product/extend/zhichi'

export const checkOrderSubmittedSnApi = (orderNum: string) =>
  get<boolean | undefined>(`${SN}/status`, { orderNum })
export const getSnQuestionApi = (orderNum: string) =>
  get<SurveyQuestion[] | undefined>(`${SN}/questions`, { orderNum }).then(toPages)
export const submitSNAnswerApi = (body: { orderNum: string; answers: SubmittedAnswer[] }) =>
  post<void>(`${SN}/create`, body)

export const getLabels = (data?: string) =>
  get<LabelMap | undefined>(`${TICKETS}/get_satisfaction_level_labels`, { data })
export const addEvaluation = (evaluation: Evaluation) =>
  post<void>(`${TICKETS}/add_ticket_evaluation`, evaluation)
