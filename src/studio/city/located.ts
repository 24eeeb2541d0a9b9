import { barrier } from '@/core/barrier'
import { useCity } from './store'

/** The first search for the customer's city, which product pages wait for before they ask for prices. */
export const firstLocation = barrier(() => {
  const city = useCity()
  return { location: city.location, ...city.currentCity() }
})
