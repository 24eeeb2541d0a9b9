import { ignoreApiError, isSilence } from './apiError'
import { whenReconnected } from './network'
import { session } from './session'

/**
 * Loads what a finished change has altered, and without an answer again when the network is back. The change is a
 * success whatever becomes of this, so it never rejects.
 */
export async function loadAnew(load: () => Promise<unknown>) {
  const isOver = session.note()
  try {
    await load()
  } catch (failure) {
    ignoreApiError(failure)
    if (isSilence(failure)) whenReconnected(() => isOver() || void loadAnew(load))
  }
}
