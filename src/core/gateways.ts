import { settings } from './settings'
import { DAY, storage } from './storage'

const KEY = 'flyConfigBaseURL'

/** Which of the two main gateways is in use, and which calls have been repeated on the other. */
const repeated = new Set<string>()
const remembered = storage.get<string>(KEY)
let current = settings.mainGateways.find(gateway => gateway === remembered) ?? settings.mainGateways[0]

export const gateways = {
  current: () => current,

  /**
   * Turns to the other gateway after a call could not get through on `failed`. A call that was repeated
   * before and fails again says no: it is shown instead.
   */
  leave(failed: string, call: string) {
    if (repeated.has(call)) return false
    repeated.add(call)
    const [first, second = first] = settings.mainGateways
    current = failed === first ? second : first
    storage.set(KEY, current, DAY)
    return true
  },

  /** The call has failed for good and may be repeated the next time. */
  settle(call: string) {
    repeated.delete(call)
  },
}
