import { expect, test } from 'vitest'
import { toColumns } from './waterfall'

test.each([
  [[], [[], []]],
  [[3], [[3], []]],
  [
    [3, 1, 1, 1, 5],
    [
      [3, 5],
      [1, 1, 1],
    ],
  ],
  [
    [2, 5, 2, 2],
    [[2, 2, 2], [5]],
  ],
])('distributes the heights %j to the columns %j', (heights, expected) => {
  const columns = toColumns(heights, height => height)
  expect(columns.map(segments => segments.flatMap(({ items }) => items))).toEqual(expected)
})

test('existing cards keep their column when the list grows', () => {
  const heights = Array.from({ length: 100 }, (_, index) => 200 + ((index * 37) % 90))
  const cards = (count: number) =>
    toColumns(heights.slice(0, count), height => height, 20).map(column =>
      column.flatMap(({ items }) => items),
    )
  cards(60).forEach((column, at) => expect(cards(100)[at].slice(0, column.length)).toEqual(column))
})

test.each([
  [0, [[4], [1, 2, 3]]],
  [2, [[1], [2, 3, 4]]],
])('a head that appears at card %i does not move earlier cards', (from, expected) => {
  const columns = toColumns([1, 2, 3, 4], () => 10, 0, { height: 25, from })
  expect(columns.map(segments => segments.flatMap(({ items }) => items))).toEqual(expected)
})
