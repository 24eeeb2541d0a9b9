import { ignoreApiError } from './apiError'
import { whenReconnected } from './network'

/** For work in the background: tried again each time the network is back, until it has worked. */
export async function keepTrying(run: () => Promise<unknown>) {
  try {
    await run()
  } catch (failure) {
    ignoreApiError(failure)
    whenReconnected(() => void keepTrying(run))
  }
}
