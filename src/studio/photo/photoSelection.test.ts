import { expect, test } from 'vitest'
import { isBlocked, type PhotoSelection } from './photoSelection'

const nothing: PhotoSelection = { selectedPhotoIds: [], isMultiple: true, max: 2, canPublish: true }
const one = { ...nothing, selectedPhotoIds: [1], selectOrderNum: 'A' }
const A = { orderNum: 'A' }
const published = { ...A, isCouldShare: false }

test.each([
  ['nothing is selected', A, nothing, false],
  ['another photo of its order is selected', A, one, false],
  ['the limit is reached', A, { ...one, max: 1 }, true],
  ['it is selected itself', A, { ...one, selectedPhotoIds: [1, 2] }, false],
  ['a photo of another order is selected', { orderNum: 'B' }, one, true],
  ['only one may be selected, and another one is', A, { ...one, isMultiple: false }, true],
  ['its order has a post', published, nothing, true],
  ['the post of its order is being edited', published, one, false],
  [
    'its order has a post, but the page is not for publishing',
    published,
    { ...nothing, canPublish: false },
    false,
  ],
])('is photo 2 blocked when %s', (_, order, selection, blocked) => {
  expect(isBlocked(order, 2, selection)).toBe(blocked)
})
