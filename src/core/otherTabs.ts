import { CUSTOMER, userData } from './userData'

let follow = async () => {}

/**
 * Sets what happens when another tab has signed out or logged in somebody else. All tabs share the login, so this
 * one would act for that customer although it still shows its own.
 */
export function whenReplaced(run: () => Promise<void>) {
  follow = run
  const check = () => userData.isReplaced() && void run()
  addEventListener('storage', ({ key }) => key === CUSTOMER && check())
  // a tab in the background can miss that event
  document.addEventListener('visibilitychange', () => document.visibilityState === 'visible' && check())
}

/** Starts anew for the next customer. What the last one has asked for must not be sent after that. */
export const startAnew = () => follow()
