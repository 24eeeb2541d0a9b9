import { shallowRef } from 'vue'
import { HOUR, storage } from './storage'

/** The login token. Only gateway calls send it, in a header; `address.ts` can add it to links. */
const KEY = 'x-stream-id-jssdk'

export const getToken = () => storage.get<string>(KEY) ?? ''
// PURE keeps Vue out of `app/earlyRequests.ts`, which imports this file to read the token
const hasToken = /* @__PURE__ */ shallowRef(/* @__PURE__ */ Boolean(/* @__PURE__ */ getToken()))

/** Replaces the token. An empty text removes it. */
export function setToken(token: string) {
  if (token) storage.set(KEY, token, 10 * HOUR)
  else storage.remove(KEY)
  hasToken.value = !!token
}

let endedSessions = 0
let renewal: Promise<unknown> | undefined

/** A session lasts while one customer is logged in. A new token for the same customer does not end it. */
export const session = {
  /** Whether there is a login token. Reactive. */
  hasToken: () => hasToken.value,

  /** Returns a function that tells whether the current session has ended. */
  watchEnd() {
    const before = endedSessions
    return () => endedSessions !== before
  },

  /** Ends the session, so that pending replies are ignored. */
  end: () => void endedSessions++,

  /** Runs a silent login. Calls with an expired token wait for it. */
  renew<T>(login: Promise<T>) {
    renewal = Promise.allSettled([renewal, login])
    return login
  },
  renewed: () => renewal,
}
