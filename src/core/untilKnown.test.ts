import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { ApiError } from './apiError'
import { notices, overlayText } from './notices'
import { get } from './request'
import { untilKnown } from './untilKnown'

const NO_REPLY = new ApiError()
const REFUSAL = new ApiError('已经兑换过了', 1, true)
const rejects = (failure: Error) => () => Promise.reject<never>(failure)

it('checks whether a change was made only if its reply is lost', async () => {
  const hasArrived = vi.fn(async () => true)
  await expect(untilKnown('cart', async () => 'done', hasArrived)).resolves.toBe('done')
  await expect(untilKnown('cart', rejects(REFUSAL), hasArrived)).rejects.toBe(REFUSAL)
  expect(hasArrived).not.toHaveBeenCalled()

  await expect(untilKnown('cart', rejects(NO_REPLY), hasArrived)).resolves.toBeUndefined()
  await expect(untilKnown('cart', rejects(NO_REPLY), async () => false)).rejects.toBe(NO_REPLY)
})

it('repeats the check when the network is back, but never the change', async () => {
  const change = vi.fn(rejects(NO_REPLY))
  const hasArrived = vi
    .fn()
    .mockRejectedValueOnce(NO_REPLY)
    .mockRejectedValueOnce(NO_REPLY)
    .mockResolvedValue(true)
  const outcome = untilKnown('cart', change, hasArrived)
  for (const questions of [1, 2]) {
    await vi.waitFor(() => expect(hasArrived).toHaveBeenCalledTimes(questions))
    expect(overlayText()).toBe('正在确认结果')
    dispatchEvent(new Event('online'))
  }
  await expect(outcome).resolves.toBeUndefined()
  expect(change).toHaveBeenCalledTimes(1)
  expect(overlayText()).toBeUndefined()
})

it('shows no message for a check without an answer, but that of a refused one', async () => {
  notices.toast = null
  const check = vi.fn(() => get<boolean>('/order'))
  vi.stubGlobal('fetch', () => Promise.reject(new TypeError('offline')))
  const outcome = untilKnown('cart', rejects(NO_REPLY), check)
  await vi.waitFor(() => expect(check).toHaveBeenCalled())
  await expect(check.mock.results[0].value).rejects.toThrow()
  expect(notices.toast).toBeNull()

  vi.stubGlobal('fetch', async () => Response.json({ success: false, error_msg: '没有找到这个订单' }))
  dispatchEvent(new Event('online'))
  await expect(outcome).rejects.toThrow('没有找到这个订单')
  expect(notices.toast).toMatchObject({ text: '没有找到这个订单' })
})

describe('a change that is made late', () => {
  beforeEach(() => void vi.useFakeTimers())
  afterEach(() => void vi.useRealTimers())
  /** Fails after 20 s. The back end makes the change at `madeAt`, in seconds, unless that is never. */
  const lateChange = (madeAt: number, made: string[], name = 'change') => ({
    change: async () => {
      setTimeout(() => made.push(name), madeAt * 1000)
      await new Promise(resolve => setTimeout(resolve, 20_000))
      throw NO_REPLY
    },
    hasArrived: async () => made.includes(name),
  })

  it.each([
    { madeAt: 25, outcome: 'made' },
    { madeAt: 58, outcome: 'made' },
    { madeAt: 3600, outcome: 'failed' },
  ])('is not reported as failed: after $madeAt s it has $outcome', async ({ madeAt, outcome }) => {
    const { change, hasArrived } = lateChange(madeAt, [])
    let told = ''
    void untilKnown('cart', change, hasArrived).then(
      () => (told = 'made'),
      () => (told = 'failed'),
    )
    await vi.advanceTimersByTimeAsync(61_000)
    expect(told).toBe(outcome)
  })

  it('is asked about again when nothing tells that the network is back', async () => {
    const hasArrived = vi.fn().mockRejectedValueOnce(NO_REPLY).mockRejectedValueOnce(NO_REPLY)
    void untilKnown('cart', rejects(NO_REPLY), hasArrived.mockResolvedValue(true))
    await vi.advanceTimersByTimeAsync(10_000)
    expect(hasArrived).toHaveBeenCalledTimes(3)
  })

  it.each([
    ['at once', 'cart', ['name', 'first', 'second', 'third']],
    ['after a restart', 'points', ['name', 'first', 'second', 'third']],
    // a late one costs neither money nor a booked time, so nobody waits for it
    ['after a restart', 'cart', ['name', 'second', 'third', 'first']],
  ] as const)('and later ones %s, about %s, come in this order: %j', async (when, subject, order) => {
    const made: string[] = []
    const make = (name: string) => async () => void made.push(name)
    const { change, hasArrived } = lateChange(25, made, 'first')
    void untilKnown(subject, change, hasArrived)
    await vi.advanceTimersByTimeAsync(1000)

    if (when === 'after a restart') vi.resetModules()
    const app = await import('./untilKnown')
    void app.untilKnown('account', make('name'), hasArrived)
    void app.untilKnown(subject, make('second'), hasArrived)
    void app.untilKnown(subject, make('third'), hasArrived)
    await vi.advanceTimersByTimeAsync(60_000)
    expect(made).toEqual(order)
  })
})
