import { groupBy } from 'es-toolkit'

/** Values of `showType`. Chips only appear below a single choice. */
export const KIND = { single: 2, multiple: 3, score: 4, text: 5, chips: 6 } as const

export interface SurveyQuestion {
  snQuestionId: number
  page: number
  showType: number
  question: string
  isRequired?: boolean
  answers?: { questionAnswerId: number; answer: string }[]
  extend?: {
    /** The choice that excludes all others. */
    multiOnly?: { answerId: number }
    /** The choice that opens a text field. */
    suggest?: { answerId: number }
    /** The choice that opens sub-questions. */
    answerIntersect?: { answerId: number }
  }
  children?: SurveyQuestion[]
}

export interface SubmittedAnswer {
  questionId: number
  answerId: number | null
  extraScore: number | null
  note: string | null
}

/** Pages in ascending order; object keys that are integers are sorted. */
export const toPages = (questions: SurveyQuestion[] = []) =>
  Object.values(groupBy(questions, ({ page }) => page))

export const optionsOf = ({ answers = [] }: SurveyQuestion) =>
  answers.map(({ questionAnswerId, answer }) => ({ value: questionAnswerId, name: answer }))

const DIGITS = ['', '一', '二', '三', '四', '五', '六', '七', '八', '九']

function numeral(number: number) {
  const tens = Math.floor(number / 10)
  return (tens > 1 ? DIGITS[tens] : '') + (tens ? '十' : '') + DIGITS[number % 10]
}

/** Empty on the opening page, which is step 0. */
export const progressText = (step: number, last: number) =>
  step === last ? '加油，马上就填写完啦～' : `第${numeral(step)}题`

export const numberOf = (step: number, last: number, position: number) =>
  step === last ? `2.${position + 1}` : `1.${step}`

/** The rating of a complaint's handling. */
export interface Evaluation {
  ticket_id: string
  score: number
  labels: string[]
  /** A text of `SOLVE_LIST`. */
  feeling: string
  /** A value of `RADIO_LIST`. */
  willing: number
  remark: string
}

/** The labels on offer for each score. */
export type LabelMap = Partial<Record<number, string[]>>

export const VOTE_LABEL_MAP: Record<number, string> = {
  1: '非常不满意',
  2: '不满意',
  3: '一般',
  4: '满意',
  5: '非常满意',
}

const numbered = (...names: string[]) => names.map((name, index) => ({ value: index + 1, name }))

export const SOLVE_LIST = numbered('非常认可', '认可', '一般', '不认可', '非常不认可')
export const RADIO_LIST = numbered('愿意', '不确定', '不愿意')
