import { expect, it, vi } from 'vitest'
import { ApiError } from './apiError'
import { overlayText } from './notices'
import { untilKnown } from './untilKnown'

const NO_REPLY = new ApiError()
const REFUSAL = new ApiError('已经兑换过了', 1, true)
const rejects = (failure: Error) => () => Promise.reject<never>(failure)

it('checks whether a change was made only if its reply is lost', async () => {
  const hasArrived = vi.fn(async () => true)
  await expect(untilKnown(async () => 'done', hasArrived)).resolves.toBe('done')
  await expect(untilKnown(rejects(REFUSAL), hasArrived)).rejects.toBe(REFUSAL)
  expect(hasArrived).not.toHaveBeenCalled()

  await expect(untilKnown(rejects(NO_REPLY), hasArrived)).resolves.toBeUndefined()
  await expect(untilKnown(rejects(NO_REPLY), async () => false)).rejects.toBe(NO_REPLY)
})

it('repeats the check when the network is back, but never the change', async () => {
  const change = vi.fn(rejects(NO_REPLY))
  const hasArrived = vi
    .fn()
    .mockRejectedValueOnce(NO_REPLY)
    .mockRejectedValueOnce(NO_REPLY)
    .mockResolvedValue(true)
  const outcome = untilKnown(change, hasArrived)
  for (const questions of [1, 2]) {
    await vi.waitFor(() => expect(hasArrived).toHaveBeenCalledTimes(questions))
    expect(overlayText()).toBe('正在确认结果')
    dispatchEvent(new Event('online'))
  }
  await expect(outcome).resolves.toBeUndefined()
  expect(change).toHaveBeenCalledTimes(1)
  expect(overlayText()).toBeUndefined()
})
