import { shallowRef } from 'vue'
import { HOUR, storage } from './storage'

/** The login token: it travels in the header of gateway calls, and nowhere else by itself. */
const KEY = 'x-stream-id-jssdk'

export const getToken = () => storage.get<string>(KEY) ?? ''
// marked as pure: the script in the root page reads the token, too, and must not carry Vue
const hasToken = /* @__PURE__ */ shallowRef(/* @__PURE__ */ Boolean(/* @__PURE__ */ getToken()))

/** Takes the place of the token before; an empty one only removes that. */
export function setToken(token: string) {
  if (token) storage.set(KEY, token, 10 * HOUR)
  else storage.remove(KEY)
  hasToken.value = !!token
}

let ended = 0
let renewal: Promise<unknown> | undefined

/** The time for which one customer is logged in. A fresh token for the same customer does not end it. */
export const session = {
  /** Whether a login token is at hand. Reactive. */
  hasToken: () => hasToken.value,

  /** Notes the session of this moment. The answer tells later whether it is over. */
  note() {
    const before = ended
    return () => ended !== before
  },

  /** Outdates what is on its way for the customer. */
  end: () => void ended++,

  /** Runs a login that needs no customer. Calls that are refused meanwhile wait for it. */
  renew<T>(login: Promise<T>) {
    renewal = Promise.allSettled([renewal, login])
    return login
  },
  renewed: () => renewal,
}
