import { parsePlace } from '@/core/distance'
import { appRouter } from '@/core/navigation/appRouter'

interface Destination {
  name: string
  address: string
  /** "lng,lat" */
  location?: string
}

/** Opens the page with the store's address and a link to the map. */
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
