import { shell } from '@/core/shell/bridge'
import { getLocationDetailApi } from './api'
import { NO_POSITION, type Position } from './records'

/** Where the phone is and in which city. Whatever goes wrong, the answer is an empty position. */
export async function getLocation(): Promise<Position> {
  const bridge = shell()
  if (!bridge) return NO_POSITION
  try {
    if ((await bridge.askToLocate()) === 'denied') return NO_POSITION
    const { longitude, latitude } = await bridge.position()
    const place = { longitude: String(longitude), latitude: String(latitude) }
    const { cityId, cityName } = await getLocationDetailApi(place)
    return { lng: place.longitude, lat: place.latitude, adcode: cityId, city: cityName }
  } catch {
    return NO_POSITION
  }
}
