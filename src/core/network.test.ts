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
  await vi.advanceTimersByTimeAsync(10_000)
  expect(retry).toHaveBeenCalledTimes(retries)
  cancel()
})
