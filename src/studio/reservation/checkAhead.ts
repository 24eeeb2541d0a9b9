import { delay } from 'es-toolkit'
import { ignoreApiError } from '@/core/apiError'
import { silently } from '@/core/request'
import { getToken } from '@/core/session'
import { now } from '@/core/time'
import { checkReservationApi, type ReservationCheck } from './api'

/** How long (ms) an answer holds that came before the customer confirmed the choice. */
const HOLDS = 60_000
/** How long (ms) a confirmed choice waits for it: that call may be stuck, and a new one not. */
const PATIENCE = 1000
let ahead: { choice: string; until: number; fits: Promise<boolean | void> } | undefined

/** Asks the back end while the customer still looks at the choice, so that `canReserve` need not wait. */
export function checkAhead(check: ReservationCheck) {
  const choice = JSON.stringify(check)
  // a call with a given token opens no login page when the login has ended
  const ask = () => silently(() => checkReservationApi(check, { token: getToken() })).catch(ignoreApiError)
  // one call at a time: many stuck ones would leave no connection for those that the customer waits for
  const fits = Promise.resolve(ahead?.fits).then(() => (ahead?.choice === choice ? ask() : undefined))
  ahead = { choice, until: now() + HOLDS, fits }
}

/** The answer to `checkAhead` for this choice, if it is there soon. */
export const fitsAhead = (check: ReservationCheck) =>
  ahead?.choice === JSON.stringify(check) &&
  now() < ahead.until &&
  Promise.race([ahead.fits, delay(PATIENCE)])
