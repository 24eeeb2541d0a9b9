import { expect, test } from 'vitest'
import { isBlocked, type PhotoSelection } from './photoSelection'

const nothing: PhotoSelection = { selectedPhotoIds: [], isMultiple: true, max: 2, canPublish: true }
const one = { ...nothing, selectedPhotoIds: [1], selectOrderNum: 'A' }
const A = { orderNum: 'A' }
const posted = { ...A, isCouldShare: false }

test.each([
  ['nothing is chosen', A, nothing, false],
  ['there is room for more of its order', A, one, false],
  ['the limit is reached', A, { ...one, max: 1 }, true],
  ['it is chosen itself', A, { ...one, selectedPhotoIds: [1, 2] }, false],
  ['another order is chosen from', { orderNum: 'B' }, one, true],
  ['only one may be chosen', A, { ...one, isMultiple: false }, true],
  ['its order is posted', posted, nothing, true],
  ['its order is posted, and being edited', posted, one, false],
  ['its order is posted, which does not matter here', posted, { ...nothing, canPublish: false }, false],
])('photo 2 when %s', (_, order, choosing, blocked) => {
  expect(isBlocked(order, 2, choosing)).toBe(blocked)
})
