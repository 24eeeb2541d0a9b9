import { ignoreApiError, isSilence } from './apiError'
import { whenReconnected } from './network'

/** For work in the background, which never rejects: without an answer it runs again when the network is back. */
export async function keepTrying(run: () => Promise<unknown>) {
  try {
    await run()
  } catch (failure) {
    ignoreApiError(failure)
    if (isSilence(failure)) whenReconnected(() => void keepTrying(run))
  }
}
