import { expect, expectTypeOf, it } from 'vitest'
import { flag, flagOr, idOrNone, number, numberOr, oneOf, readParams, text, textOr } from './params'
import type { RouteArgs } from './table'

const KINDS = {
  text,
  textOr: textOr('none'),
  number,
  numberOr: numberOr(-1),
  idOrNone,
  flag,
  flagOr: flagOr(true),
  oneOf: oneOf(['blue', 'gold'], 'blue'),
}

it.each([
  [undefined, ['', 'none', 0, -1, undefined, false, true, 'blue']],
  ['', ['', 'none', 0, -1, undefined, false, true, 'blue']],
  ['0', ['0', '0', 0, 0, undefined, false, false, 'blue']],
  ['12', ['12', '12', 12, 12, 12, true, true, 'blue']],
  ['12x', ['12x', '12x', 0, -1, undefined, true, true, 'blue']],
  ['gold', ['gold', 'gold', 0, -1, undefined, true, true, 'gold']],
  [true, ['true', 'true', 0, -1, undefined, true, true, 'blue']],
  [false, ['false', 'false', 0, -1, undefined, false, false, 'blue']],
])('converts %j to each kind', (value, expected) => {
  const params = Object.fromEntries(Object.keys(KINDS).map(name => [name, value]))
  expect(Object.values(readParams(KINDS, params))).toEqual(expected)
})

// checked by the compiler
it('push requires exactly the obligatory parameters of a route', () => {
  expectTypeOf<[{ brand: string; showPid: number }]>().toExtend<RouteArgs<'prodDetail'>>()
  expectTypeOf<[{ brand: string }]>().not.toExtend<RouteArgs<'prodDetail'>>()
  expectTypeOf<[{ brand: string; showPid?: number }]>().not.toExtend<RouteArgs<'prodDetail'>>()
  expectTypeOf<[]>().not.toExtend<RouteArgs<'prodDetail'>>()
  expectTypeOf<[]>().toExtend<RouteArgs<'checkStore'>>()
})
