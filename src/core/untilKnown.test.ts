import { expect, it, vi } from 'vitest'
import { ApiError } from './apiError'
import { overlayText } from './notices'
import { untilKnown } from './untilKnown'

const SILENCE = new ApiError()
const REFUSAL = new ApiError('已经兑换过了', 1, true)
const rejects = (failure: Error) => () => Promise.reject<never>(failure)

it('asks whether a change has arrived only when no answer came', async () => {
  const hasArrived = vi.fn(async () => true)
  await expect(untilKnown(async () => 'done', hasArrived)).resolves.toBe('done')
  await expect(untilKnown(rejects(REFUSAL), hasArrived)).rejects.toBe(REFUSAL)
  expect(hasArrived).not.toHaveBeenCalled()

  await expect(untilKnown(rejects(SILENCE), hasArrived)).resolves.toBeUndefined()
  await expect(untilKnown(rejects(SILENCE), async () => false)).rejects.toBe(SILENCE)
})

it('waits for the network while the question has no answer either, and changes nothing twice', async () => {
  const change = vi.fn(rejects(SILENCE))
  const hasArrived = vi
    .fn()
    .mockRejectedValueOnce(SILENCE)
    .mockRejectedValueOnce(SILENCE)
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
