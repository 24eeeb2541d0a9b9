import { expect, it } from 'vitest'
import { captionHeight, coverHeight, shortCount } from './card'

it.each([
  [undefined, '0'],
  [9999, '9999'],
  [10000, '1.0w'],
  [10001, '1.0w+'],
  [11500, '1.1w+'],
  [12500, '1.3w+'],
  [19999, '2.0w+'],
])('a count of %s reads %s', (count, text) => expect(shortCount(count)).toBe(text))

it.each([
  ['square', 600, 600, 319.5],
  ['very wide', 1000, 100, 31.95],
  ['too tall', 1000, 1500, 478.866],
  ['the fallback size', 160, 239, 477.253],
  ['without a width', 0, 239, 478.866],
  ['not measured', undefined, undefined, 478.866],
])('the height of a cover that is %s', (_, width, height, shown) =>
  expect(coverHeight({ width, height })).toBeCloseTo(shown, 2),
)

it('a second line of text makes a card higher, a third line does not', () => {
  const [short, long, untitled] = [
    { commentTitle: '短', comment: '长'.repeat(200) },
    { commentTitle: '长'.repeat(15) },
    { commentTitle: '', comment: '长'.repeat(200) },
  ].map(captionHeight)
  expect(long).toBeGreaterThan(short)
  expect(untitled).toBe(long)
})
