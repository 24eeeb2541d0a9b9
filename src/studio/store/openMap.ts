import { parsePlace } from '@/core/distance'
import { appRouter } from '@/core/navigation/appRouter'

interface Destination {
  name: string
  address: string
  /** "lng,lat" */
  location?: string
}

/** Opens the phone's map at the store. */
export function openMap({ name, address, location }: Destination) {
  const place = parsePlace(location)
  if (!place) return
  const query = new URLSearchParams({
    latitude: String(place.lat),
    longitude: String(place.lng),
    name,
    address,
  })
  void appRouter.open(`/open-location?${query}`)
}
