import { expect, it } from 'vitest'
import { chooseVersion } from './records'

it.each([
  ['8', '8'],
  ['10', '10'],
  ['99', '10'],
  ['latest', '10'],
  ['08', '10'],
  ['', '10'],
])('of versions 8, 9 and 10, "%s" gets %s', (wanted, chosen) => {
  expect(chooseVersion(['10', '8', '9'], wanted)).toBe(chosen)
})
