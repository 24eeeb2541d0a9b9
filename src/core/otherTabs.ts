import { getToken, session } from './session'
import { userData } from './userData'

let follow = async () => false

/**
 * Sets what happens when another tab has signed out or logged in somebody else. All tabs share the login, so this
 * one would act for that customer although it still shows its own, or a visitor. `run` resolves with true if the
 * page can stay.
 */
export function whenReplaced(run: () => Promise<boolean>) {
  follow = run
  const check = () => (userData.isReplaced() || (!session.hasToken() && getToken())) && void run()
  addEventListener('storage', check)
  // a tab in the background can miss that event
  document.addEventListener('visibilitychange', () => document.visibilityState === 'visible' && check())
}

/**
 * Follows the login of the other tab. False if this tab had to change to another customer: then nothing may be sent
 * that the last one has asked for.
 */
export const followLogin = () => follow()
