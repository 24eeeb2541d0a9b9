import { KIND, type SubmittedAnswer, type SurveyQuestion } from './records'

export interface Answer {
  /** In the order of selection. */
  ids: number[]
  score?: number
  note?: string
}

/** By question id, in the order of answering. */
export type Answers = ReadonlyMap<number, Answer>

export const answerTo = (answers: Answers, question: SurveyQuestion): Answer =>
  answers.get(question.snQuestionId) ?? { ids: [] }

const hasChosen = ({ ids }: Answer, rule?: { answerId: number }) => !!rule && ids.includes(rule.answerId)

export const opensText = (question: SurveyQuestion, answer: Answer) =>
  hasChosen(answer, question.extend?.suggest)

const opensBranch = (question: SurveyQuestion, answer: Answer) =>
  question.showType === KIND.single && hasChosen(answer, question.extend?.answerIntersect)

/** The selected choices after a tap. */
export function idsAfterTap(question: SurveyQuestion, ids: number[], tapped: number) {
  const exclusive = question.extend?.multiOnly?.answerId
  if (question.showType === KIND.single) return [tapped]
  if (ids.includes(tapped)) return ids.filter(id => id !== tapped)
  return tapped === exclusive ? [tapped] : [...ids.filter(id => id !== exclusive), tapped]
}

const descendants = ({ children = [] }: SurveyQuestion): SurveyQuestion[] =>
  children.flatMap(child => [child, ...descendants(child)])

/** Removing a choice also removes the text and sub-answers that belong to it. */
export function withAnswer(answers: Answers, question: SurveyQuestion, change: Partial<Answer>): Answers {
  const answer = { ...answerTo(answers, question), ...change }
  if (question.showType === KIND.multiple && !opensText(question, answer)) delete answer.note

  const next = new Map(answers).set(question.snQuestionId, answer)
  if (!isChosenOrScored(answer) && !answer.note) next.delete(question.snQuestionId)
  if (!opensBranch(question, answer))
    for (const { snQuestionId } of descendants(question)) next.delete(snQuestionId)
  return next
}

/** Sub-questions that are open: chips, or whole questions below the first one of a page. */
export function openBelow(answers: Answers, question: SurveyQuestion, isFirst: boolean) {
  const children = (opensBranch(question, answerTo(answers, question)) && question.children) || []
  if (children[0]?.showType === KIND.chips) return [children[0]]
  return isFirst ? children : []
}

const isChosenOrScored = ({ ids, score }: Answer) => ids.length > 0 || score !== undefined

/** A required question needs more than a text. */
export function isComplete(answers: Answers, page: SurveyQuestion[]) {
  const asked = page.flatMap((question, position) =>
    question.isRequired ? [question, ...openBelow(answers, question, position === 0)] : [],
  )
  return (
    page.length > 0 &&
    asked.every(question => !question.isRequired || isChosenOrScored(answerTo(answers, question)))
  )
}

export const toSubmitted = (answers: Answers): SubmittedAnswer[] =>
  [...answers].flatMap(([questionId, { ids, score, note }]) =>
    (ids.length ? ids : [null]).map(answerId => ({
      questionId,
      answerId,
      extraScore: score ?? null,
      note: note || null,
    })),
  )
