import { HOUR, storage } from './storage'

/** The login token: it travels in the header of gateway calls, and nowhere else by itself. */
const KEY = 'x-stream-id-jssdk'

export const getToken = () => storage.get<string>(KEY) ?? ''
export const setToken = (token: string) => storage.set(KEY, token, 10 * HOUR)

let ended = 0
let renewal: Promise<unknown> | undefined

/** The time for which one customer is logged in. A fresh token for the same customer does not end it. */
export const session = {
  /** Notes the session of this moment. The answer tells later whether it is over. */
  note() {
    const before = ended
    return () => ended !== before
  },

  /** Outdates what is on its way for the customer. The token of the next one, if it is there already, stays. */
  end({ keepToken = false } = {}) {
    ended++
    if (!keepToken) storage.remove(KEY)
  },

  /** Runs a login that needs no customer. Calls that are refused meanwhile wait for it. */
  renew<T>(login: Promise<T>) {
    renewal = Promise.allSettled([renewal, login])
    return login
  },
  renewed: () => renewal,
}
