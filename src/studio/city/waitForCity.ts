import { until } from '@vueuse/core'
import { LOCATE_TIMEOUT, useCity } from './store'

/** Waits until a city is known or locating has failed, for at most three seconds. */
export function waitForCity() {
  const city = useCity()
  return until(() => !!city.currentCity().code || city.locateError).toBe(true, { timeout: LOCATE_TIMEOUT })
}
