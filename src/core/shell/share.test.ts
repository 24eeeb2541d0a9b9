import { expect, test, vi } from 'vitest'
import { share } from './share'

test('sharing ends when the customer comes back from WeChat without an answer', async () => {
  vi.useFakeTimers()
  vi.stubGlobal('$h5plus', { share: () => new Promise(() => {}) })
  const ended = vi.fn()
  void share({ title: '照片', webAddress: '/' }).then(ended)
  // the app can come back for a moment before WeChat covers it
  document.dispatchEvent(new Event('resume'))
  const visibility = vi.spyOn(document, 'visibilityState', 'get').mockReturnValue('hidden')
  document.dispatchEvent(new Event('visibilitychange'))
  await vi.advanceTimersByTimeAsync(60_000)
  expect(ended).not.toHaveBeenCalled()
  visibility.mockRestore()
  document.dispatchEvent(new Event('resume'))
  await vi.advanceTimersByTimeAsync(2000)
  expect(ended).toHaveBeenCalledWith('unanswered')
})
