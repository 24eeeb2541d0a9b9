import { computed } from 'vue'
import { useCity } from './store'

/** The current city. Keeps the last one while a new one is being located; "0" lets the back end choose. */
export function useCityId() {
  const city = useCity()
  return computed<string>(last => city.currentCity().code || last || '0')
}
