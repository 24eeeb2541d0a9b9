import { ignoreApiError } from '@/core/apiError'
import { shell } from '@/core/shell/bridge'
import { getLocationDetailApi } from './api'
import { NO_POSITION, type Position } from './records'

/** The phone's position and city. Empty after any failure. */
export async function getLocation(): Promise<Position> {
  const bridge = shell()
  if (!bridge) return NO_POSITION
  try {
    // rejects when the customer refuses or no position is found
    const found = await bridge
      .askFor('LOCATION')
      .then(answer => (answer === 'denied' ? undefined : bridge.position()))
      .catch(() => undefined)
    if (!found) return NO_POSITION
    const place = { longitude: String(found.longitude), latitude: String(found.latitude) }
    const { cityId, cityName } = await getLocationDetailApi(place)
    return { lng: place.longitude, lat: place.latitude, adcode: cityId, city: cityName }
  } catch (failure) {
    ignoreApiError(failure)
    return NO_POSITION
  }
}
