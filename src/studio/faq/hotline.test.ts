import { expect, test, vi } from 'vitest'
import { isHotlineOpen } from './hotline'

vi.stubEnv('TZ', 'America/New_York')

test.each([
  ['00:00:00', false],
  ['09:30:59', false],
  ['09:31:00', true],
  ['21:29:59', true],
  ['21:30:00', false],
])('the hotline at %s Beijing time is open: %s, in any time zone', (time, isOpen) => {
  expect(isHotlineOpen(Date.parse(`2026-12-26T${time}+08:00`))).toBe(isOpen)
})
