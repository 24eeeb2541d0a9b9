import { range } from 'es-toolkit'
import { expect, it, onTestFinished, vi } from 'vitest'
import { beijingMoment } from '../../src/core/time'
import { createChain } from '.'
import { dayAndTime, freeTimes, isClosed } from './schedule'
import { DAY, dateText, nextWeekday } from './times'

// so that the app can be tried, and its tests run, on any day
it('the sample orders are never on a day their store is closed, and leave places on the next Monday', () => {
  onTestFinished(() => void vi.useRealTimers())
  for (const now of range(35).map(day => beijingMoment('2026-12-28 21:30') + day * DAY)) {
    vi.useFakeTimers({ now, toFake: ['Date'] })
    const chain = createChain()
    const storeOf = (id: number) => chain.stores.find(({ storeId }) => storeId === id)!

    const closed = chain.orders.filter(
      ({ status, storeId, reserveTime }) =>
        status === 'wait_shooting' && isClosed(storeOf(storeId), dayAndTime(reserveTime)[0]),
    )
    expect(closed, dateText(now)).toEqual([])
    for (const id of [101, 102, 104, 105])
      expect(freeTimes(chain, storeOf(id), nextWeekday(1, 2)), dateText(now)).toEqual(
        expect.arrayContaining(['10:00', '14:00']),
      )
  }
})
