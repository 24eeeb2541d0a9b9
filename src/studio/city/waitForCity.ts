import { until } from '@vueuse/core'
import { LOCATE_TIMEOUT, useCity } from './store'

/** Waits until a city is known or locating has failed. Resolves at once when there is a city. */
export function waitForCity() {
  const city = useCity()
  return until(() => !!city.currentCity().code || city.locateError).toBe(true, { timeout: LOCATE_TIMEOUT })
}
