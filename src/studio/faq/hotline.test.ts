import { expect, test } from 'vitest'
import { parseTime } from '@/core/time'
import { isHotlineOpen } from './hotline'

test.each([
  ['00:00:00', false],
  ['09:30:59', false],
  ['09:31:00', true],
  ['21:29:59', true],
  ['21:30:00', false],
])('at %s the hotline is open: %s', (time, isOpen) => {
  expect(isHotlineOpen(parseTime(`2026-12-26 ${time}`).getTime())).toBe(isOpen)
})
