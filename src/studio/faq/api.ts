import { get, post } from '@/core/request'

/** A question of the help centre. */
export interface Question {
  _id: string
  title: string
  /** "category_hot" or "category_other" in the index. */
  category?: string
}

/** A suggested question, based on the customer's orders. */
export interface GuessedQuestion {
  /** The button's text. */
  mainTitle: string
  /** The key of its topic. */
  question: string
  title?: string
  /** Relative to the picture host. */
  images?: string[]
}

/** Tells the studio that an answer did not help. */
export interface Feedback {
  reason: ('unclear_description' | 'unresolved_after_operation' | 'unreasonable_planning' | 'bad_function')[]
  remark?: string
  phone?: string
  user_state: 'un_solve'
  question_id: string
  token: string
}

const FAQ = '/data_center/zeva'

export const getFaqList = () =>
  get<Question[] | undefined>(`${FAQ}/faq/getList`, { all: true, state: 'released' }).then(
    questions => questions?.filter(question => question?.title) ?? [],
  )
export const getInfo = (_id: string) =>
  get<{ title: string; content?: string } | undefined>(`${FAQ}/faq/getInfo`, { _id })
export const sendFeedback = (feedback: Feedback) => post<void>(`${FAQ}/feedback/create`, feedback)
export const getGuessAskApi = () =>
  get<GuessedQuestion[] | undefined>('/appointment_platform/common/customer_service/guss_your_want_ask')
