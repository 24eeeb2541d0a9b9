import { get, post } from '@/core/request'

/** A question of the help centre; the most asked ones are "hot". */
export interface Question {
  _id: string
  title: string
  category: 'category_hot' | 'category_other'
}

/** A question that customer service expects from this customer. */
export interface GuessedQuestion {
  mainTitle: string
  question: string
  title: string
  images: string[]
}

/** Why an answer did not help. */
export interface Feedback {
  reason: ('unclear_description' | 'unresolved_after_operation' | 'unreasonable_planning' | 'bad_function')[]
  remark?: string
  phone?: string
  user_state: 'un_solve'
  question_id: string
  token: string
}

const FAQ = '/data_center/zeva'

export const getFaqList = () => get<Question[]>(`${FAQ}/faq/getList`, { all: true, state: 'released' })
export const getInfo = (_id: string) => get<{ title: string; content: string }>(`${FAQ}/faq/getInfo`, { _id })
export const sendFeedback = (feedback: Feedback) => post<void>(`${FAQ}/feedback/create`, feedback)
export const getGuessAskApi = () =>
  get<GuessedQuestion[] | undefined>('/appointment_platform/common/customer_service/guss_your_want_ask')
