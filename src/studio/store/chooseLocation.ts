import type { Place } from '@/core/distance'
import { appRouter } from '@/core/navigation/appRouter'

export interface ChosenPlace extends Place {
  cityId: string
  cityName: string
}

let resolveChoice: (place?: ChosenPlace) => void = () => {}

/** Opens a map for the customer to choose a place on. Undefined when they go back without one. */
export function chooseLocation(start?: Place) {
  void appRouter.open(`/choose-location${start ? `?longitude=${start.lng}&latitude=${start.lat}` : ''}`)
  return new Promise<ChosenPlace | undefined>(resolve => (resolveChoice = resolve))
}

/** For the map page: hands the choice to the page that asked. */
export const answerLocation = (place?: ChosenPlace) => resolveChoice(place)
