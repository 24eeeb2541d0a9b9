import type { Feedback, GuessedQuestion, Question } from '../../src/studio/faq/api'
import { GUESSED_QUESTIONS, QUESTIONS } from '../data/questions'
import { customerOf, Refusal, type Replies } from '../reply'

const FAQ = '/data_center/zeva'

export const faq: Replies = {
  [`GET ${FAQ}/faq/getList`]: (): Question[] => QUESTIONS.map(({ content: _, ...question }) => question),
  [`GET ${FAQ}/faq/getInfo`]: ({ data }) => questionBy(data._id),
  [`POST ${FAQ}/feedback/create`]: ({ chain, data }) => {
    questionBy(data.question_id)
    return chain.inbox.unsolved.push(data as Feedback) > 0
  },
  'GET /appointment_platform/common/customer_service/guss_your_want_ask': (): GuessedQuestion[] =>
    GUESSED_QUESTIONS,
  'POST /appointment_platform/user/user/feedback': call =>
    call.chain.inbox.feedback.push({ userId: customerOf(call).userId, content: call.data.content }) > 0,
}

function questionBy(id: string) {
  const question = QUESTIONS.find(({ _id }) => _id === id)
  if (!question) throw new Refusal('没有找到这个问题')
  return question
}
