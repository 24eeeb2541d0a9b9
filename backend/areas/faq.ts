import type { GuessedQuestion, Question } from '../../src/studio/faq/api'
import { QUESTIONS } from '../data/questions'
import { Refusal, type Replies } from '../reply'

const FAQ = '/data_center/zeva'

/** The help centre. */
export const faq: Replies = {
  [`GET ${FAQ}/faq/getList`]: (): Question[] => QUESTIONS.map(({ content: _, ...question }) => question),
  [`GET ${FAQ}/faq/getInfo`]: ({ data }) => questionBy(data._id),
  [`POST ${FAQ}/feedback/create`]: ({ data }) => !!questionBy(data.question_id),
  'GET /appointment_platform/common/customer_service/guss_your_want_ask': (): GuessedQuestion[] =>
    QUESTIONS.filter(({ category }) => category === 'category_hot').map(({ title, content }) => ({
      mainTitle: title,
      question: title,
      title: content,
      images: [],
    })),
}

function questionBy(id: string) {
  const question = QUESTIONS.find(({ _id }) => _id === id)
  if (!question) throw new Refusal('没有找到这个问题')
  return question
}
