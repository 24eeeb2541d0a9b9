import { gotNoReply, ignoreApiError } from './apiError'
import { whenReconnected } from './network'
import { silently } from './request'

/** Cancels the next try of this work. */
const nextTries = new WeakMap<() => Promise<unknown>, () => void>()

/**
 * Runs background work, and never rejects. If no answer came, the work runs again later. Resolves after the first
 * try. Calls with the same function share one next try.
 */
export async function keepTrying(run: () => Promise<unknown>, tries = 1) {
  try {
    await silently(run)
  } catch (failure) {
    ignoreApiError(failure)
    if (!gotNoReply(failure)) return
    // the same work can have been started again meanwhile
    nextTries.get(run)?.()
    const cancel = whenReconnected(() => void keepTrying(run, tries + 1), tries)
    nextTries.set(run, cancel)
  }
}
