import { expect, test } from 'vitest'
import { groupAtEdge, groupAtShare } from './strip'

test.each([
  [0, 0],
  [0.24, 0],
  [0.25, 2],
  [1, 2],
])('at %d of one card, none and three, group %i is current', (share, group) => {
  expect(groupAtShare([{ cards: [1] }, { cards: [] }, { cards: [1, 2, 3] }], share)).toBe(group)
})

test.each([
  [[-300, 149, 600], 0.3, 1],
  [[-300, 150, 600], 0.3, undefined],
  [[-300, 0, 600], 0.3, undefined],
  [[0, 450, 900], 0, 0],
  [[-700, 20, 200], 1, 2],
])('groups that begin at %j px, scrolled to %d: %s', (edges, share, group) => {
  expect(groupAtEdge(edges, share)).toBe(group)
})
