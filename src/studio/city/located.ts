import { until } from '@vueuse/core'
import { PATIENCE, useCity } from './store'

/** For a page that needs a city: waits only while there is none and the phone may still say where it is. */
export function cityIfAny() {
  const city = useCity()
  return until(() => !!city.currentCity().code || city.locateError).toBe(true, { timeout: PATIENCE })
}
