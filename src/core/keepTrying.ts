import { gotNoReply, ignoreApiError } from './apiError'
import { whenReconnected } from './network'

/** Runs background work that never rejects. Without an answer, it runs again when the network is back. */
export async function keepTrying(run: () => Promise<unknown>) {
  try {
    await run()
  } catch (failure) {
    ignoreApiError(failure)
    if (gotNoReply(failure)) whenReconnected(() => void keepTrying(run))
  }
}
