import { gotNoReply, ignoreApiError } from './apiError'
import { whenReconnected } from './network'
import { silently } from './request'

/**
 * Runs background work, and never rejects. If no answer came, the work runs again later. Resolves after the first
 * try.
 */
export async function keepTrying(run: () => Promise<unknown>, tries = 1) {
  try {
    await silently(run)
  } catch (failure) {
    ignoreApiError(failure)
    if (gotNoReply(failure)) whenReconnected(() => void keepTrying(run, tries + 1), tries)
  }
}
