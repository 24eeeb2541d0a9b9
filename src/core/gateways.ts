import { settings } from './settings'
import { DAY, storage } from './storage'

const KEY = 'flyConfigBaseURL'

const remembered = storage.get<string>(KEY)
let current = settings.mainGateways.find(gateway => gateway === remembered) ?? settings.mainGateways[0]

/** Which of the two main gateways is in use. */
export const gateways = {
  current: () => current,

  /** Turns to the other one after a call could not get through on `failed`. */
  leave(failed: string) {
    const [first, second = first] = settings.mainGateways
    current = failed === first ? second : first
    storage.set(KEY, current, DAY)
  },
}
