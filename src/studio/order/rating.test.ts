import { expect, test } from 'vitest'
import { npsPayload, type RatingFlags, type Scores } from './rating'

const staff = { main: 3, reception: 1, dresser: 2, photographer: 3, retoucher: 4 }
const details = { retoucherCommunication: 1, retoucherResponse: 2, photoSatisfaction: 3 }
const online = { isFinishOnlinePhoto: true }
const trial = { isBigOrderTrialRepair: true }

// columns: all, reception, photographer, make-up, consultant, communication, response, photos
test.each<[string, Scores, RatingFlags, number[] | undefined]>([
  ['nothing rated', {}, {}, undefined],
  [
    'the best overall rating counts for all questions that apply',
    { main: 5 },
    online,
    [10, 10, 10, 10, 10, 10, 10, 0],
  ],
  [
    'the best overall rating replaces details given before',
    { ...staff, ...details, main: 5 },
    trial,
    [10, 10, 10, 10, 10, 0, 0, 10],
  ],
  ['questions that do not apply are 0', { ...staff, ...details }, {}, [6, 2, 6, 4, 8, 0, 0, 0]],
  ['every row rated', { ...staff, ...details }, { ...online, ...trial }, [6, 2, 6, 4, 8, 2, 4, 6]],
  ['the best consultant needs no details', { ...staff, retoucher: 5 }, online, [6, 2, 6, 4, 10, 10, 10, 0]],
  ['a consultant below the best needs details', staff, online, undefined],
  ['one employee is not rated', { ...staff, dresser: undefined }, {}, undefined],
  ['the photos are not rated', staff, trial, undefined],
])('%s', (_, scores, flags, points) => {
  const payload = npsPayload(scores, flags)
  expect(payload && Object.values(payload)).toEqual(points)
})
