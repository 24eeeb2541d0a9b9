import { beforeEach, expect, test, vi } from 'vitest'
import { computed } from 'vue'
import { HOUR, MINUTE, SECOND } from './storage'

const NOON = Date.parse('2026-12-26T12:00:00+08:00')

beforeEach(() => {
  localStorage.clear()
  vi.unstubAllEnvs()
  vi.useFakeTimers({ now: NOON })
})

/** The module after a restart of the app. */
async function startAnew() {
  vi.resetModules()
  return import('./time')
}

test.each(['Asia/Shanghai', 'Asia/Tokyo', 'America/New_York', 'UTC'])(
  'converts Beijing time on a phone in %s',
  async zone => {
    vi.stubEnv('TZ', zone)
    const { beijingMoment, beijingText, today } = await startAnew()
    expect(beijingMoment('2026-12-26 12:00:00')).toBe(NOON)
    expect(beijingText(beijingMoment('2026-12-26'))).toBe('2026-12-26 00:00:00')
    vi.setSystemTime(NOON + 12 * HOUR)
    expect(today()).toBe('2026-12-27')
  },
)

test.each([
  ['40 minutes fast', 40 * MINUTE, 0, 40 * MINUTE],
  ['a day behind', -24 * HOUR, 0, -24 * HOUR],
  ['a second fast', SECOND, 0, 0],
  ['right, on a slow network', 0, 30 * SECOND, 0],
])(
  'corrects a clock that is %s, and saves the correction for the next start',
  async (_, ahead, took, correction) => {
    const { correctClock, now } = await startAnew()
    const shown = computed(() => now())
    expect(shown.value).toBe(NOON)

    const asked = NOON - took
    correctClock(asked - ahead, asked, NOON)
    expect(shown.value).toBe(NOON - correction)
    expect((await startAnew()).now()).toBe(NOON - correction)
  },
)
