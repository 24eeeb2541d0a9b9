import { expect, test } from 'vitest'
import { QUESTIONNAIRE } from '../../../backend/data/surveys'
import {
  type Answer,
  type Answers,
  answerTo,
  idsAfterTap,
  isComplete,
  toSubmitted,
  withAnswer,
} from './answers'
import { numberOf, progressText, type SurveyQuestion, toPages } from './records'

const withChildren = (question: SurveyQuestion): SurveyQuestion[] => [
  question,
  ...(question.children ?? []).flatMap(withChildren),
]
const questionBy = (id: number) =>
  QUESTIONNAIRE.flatMap(withChildren).find(({ snQuestionId }) => snQuestionId === id)!

/** A tap on a choice (212 is the second one of question 21), or a score or text for a question. */
type Move = number | [questionId: number, change: Partial<Answer>]

const after = (moves: Move[]) =>
  moves.reduce<Answers>((answers, move) => {
    if (typeof move !== 'number') return withAnswer(answers, questionBy(move[0]), move[1])
    const question = questionBy(Math.floor(move / 10))
    return withAnswer(answers, question, {
      ids: idsAfterTap(question, answerTo(answers, question).ids, move),
    })
  }, new Map())

const NOTE = { note: '好' }

test.each<[string, Move[], string]>([
  ['a score of 0 is an answer', [[11, { score: 0 }]], '11:0'],
  ['a second tap does not remove a single choice or its sub-answers', [212, 221, 212], '21:212 22:221'],
  ['choices are sent in the order of selection', [412, 411], '41:412 41:411'],
  ['the exclusive choice removes the others', [411, 412, 414], '41:414'],
  ['another choice removes the exclusive one', [414, 411], '41:411'],
  ['a changed answer keeps its place', [211, 311, 212], '21:212 31:311'],
  ['an answer that was removed and given again moves to the end', [411, 311, 411, 412], '31:311 41:412'],
  ['changing a choice removes all its sub-answers', [212, 222, 231, 241, 211, 212], '21:212'],
  ['changing a sub-answer only removes its chips', [212, 222, 231, 241, 221], '21:212 22:221 24:241'],
  ['answers on other pages do not remove sub-answers', [312, 322, 211], '31:312 32:322 21:211'],
  ['the text is kept while its choice is selected', [413, [41, NOTE], 411], '41:413:好 41:411:好'],
  ['the text is removed with its choice', [411, 413, [41, NOTE], 413, 413], '41:411 41:413'],
  ['a free text is sent without a choice', [[42, NOTE]], '42:好'],
  [
    'an emptied text is not sent',
    [
      [42, NOTE],
      [42, { note: '' }],
    ],
    '',
  ],
])('%s', (_, moves, sent) => {
  const entries = toSubmitted(after(moves)).map(entry =>
    Object.values(entry)
      .filter(value => value !== null)
      .join(':'),
  )
  expect(entries.join(' ')).toBe(sent)
})

const page = (...ids: number[]) => ids.map(questionBy)

test.each<[string, SurveyQuestion[], Move[], boolean]>([
  ['no questions', [], [], false],
  ['no score', page(11), [], false],
  ['a score of 0', page(11), [[11, { score: 0 }]], true],
  ['a choice without sub-questions', page(21), [211], true],
  ['a required sub-question unanswered', page(21), [212, 221], false],
  ['all sub-questions answered', page(21), [212, 222, 241], true],
  ['a chip picked', page(31), [312, 321], true],
  ['the chip removed again', page(31), [312, 321, 321], false],
  ['sub-questions that are hidden, since their question is not the first', page(31, 21), [311, 212], true],
  ['an optional text left empty', page(41, 42), [411], true],
  ['a text alone for a required question', [{ ...questionBy(42), isRequired: true }], [[42, NOTE]], false],
])('a page with %s', (_, questions, moves, complete) => {
  expect(isComplete(after(moves), questions)).toBe(complete)
})

test('sorts pages by number, and counts them in Chinese', () => {
  const pages = toPages([10, 2, 10].map((page, snQuestionId) => ({ ...questionBy(11), page, snQuestionId })))
  expect(pages.map(questions => questions.map(({ snQuestionId }) => snQuestionId))).toEqual([[1], [0, 2]])
  expect([2, 10, 12, 21].map(step => progressText(step, 30))).toEqual([
    '第二题',
    '第十题',
    '第十二题',
    '第二十一题',
  ])
  expect([numberOf(2, 4, 1), numberOf(4, 4, 0)]).toEqual(['1.2', '2.1'])
})
