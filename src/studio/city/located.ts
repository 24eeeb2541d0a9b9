import { until } from '@vueuse/core'
import { PATIENCE, useCity } from './store'

/** The current city. Waits for the phone's position only if there is no city yet. */
export function cityIfAny() {
  const city = useCity()
  return until(() => !!city.currentCity().code || city.locateError).toBe(true, { timeout: PATIENCE })
}
