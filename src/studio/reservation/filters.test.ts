import { expect, it } from 'vitest'
import { isOver, toggle } from './filters'

it.each([
  [
    { historyOrder: 'historyOrder', timeScope: '10-12' },
    'distance',
    { distance: 'distance', timeScope: '10-12' },
  ],
  [{ distance: 'distance' }, 'distance', {}],
  [{ distance: 'distance' }, 'parking', { distance: 'distance', parking: 'parking' }],
])('%o becomes, after a tap on %s, %o', (filters, label, after) => {
  expect(toggle(filters, label)).toEqual(after)
})

it.each([
  ['10-12', '2026-12-26', true],
  ['8-9', '2026-12-26', true],
  ['12-17', '2026-12-26', false],
  ['0-24', '2026-12-26', false],
  ['0', '2026-12-26', false],
  ['10-12', '2026-12-27', false],
])('at noon on the 26th, the hours %s on %s are over: %s', (hours, date, over) => {
  expect(isOver(hours, date, '2026-12-26 12:00')).toBe(over)
})
