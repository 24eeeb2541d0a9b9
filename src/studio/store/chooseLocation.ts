import type { Place } from '@/core/distance'
import { appRouter } from '@/core/navigation/appRouter'

interface ChosenPlace extends Place {
  cityId: string
  cityName: string
}

let resolveChoice: (place?: ChosenPlace) => void = () => {}

/**
 * Opens a map to choose a place on. Undefined when the customer goes back.
 * @unused
 */
export function chooseLocation(start?: Place) {
  void appRouter.open(`/choose-location${start ? `?longitude=${start.lng}&latitude=${start.lat}` : ''}`)
  return new Promise<ChosenPlace | undefined>(resolve => (resolveChoice = resolve))
}

/** Called by the map page. */
export const answerLocation = (place?: ChosenPlace) => resolveChoice(place)
