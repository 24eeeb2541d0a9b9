import { expect, it, vi } from 'vitest'
import { checkConnection, whenReconnected } from './network'

it.each([
  ['only a single call was lost', 100, 0],
  ['the network stood still until after the first check was sent', 5000, 1],
])('tells whether to try again: %s', async (_, answerTime, retries) => {
  vi.useFakeTimers()
  vi.stubGlobal('fetch', () => new Promise(resolve => setTimeout(resolve, answerTime, Response.json({}))))
  const retry = vi.fn()
  const cancel = whenReconnected(retry)
  void checkConnection()
  await vi.advanceTimersByTimeAsync(40_000)
  expect(retry).toHaveBeenCalledTimes(retries)
  cancel()
})

it('does not try again and again while the back end is slow and a single service is down', async () => {
  vi.useFakeTimers()
  vi.stubGlobal('fetch', () => new Promise(resolve => setTimeout(resolve, 4000, Response.json({}))))
  const retry = vi.fn(() => {
    whenReconnected(retry)
    void checkConnection()
  })
  retry()
  await vi.advanceTimersByTimeAsync(60_000)
  expect(retry.mock.calls.length).toBeLessThan(5)
})
