import { settings } from './settings'
import { DAY, storage } from './storage'

const KEY = 'flyConfigBaseURL'

const remembered = storage.get<string>(KEY)
let current = settings.mainGateways.find(gateway => gateway === remembered) ?? settings.mainGateways[0]

/** The current one of the two main gateways. */
export const gateways = {
  current: () => current,

  /** Changes to the other gateway after `failed` did not answer. */
  leave(failed: string) {
    const [first, second = first] = settings.mainGateways
    current = failed === first ? second : first
    storage.set(KEY, current, DAY)
  },
}
