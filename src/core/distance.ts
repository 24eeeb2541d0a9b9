export interface Place {
  lng: number
  lat: number
}

/** Reads "lng,lat". Undefined when a part is missing. */
export function parsePlace(text = ''): Place | undefined {
  const [lng, lat] = text.split(',')
  return lng && lat ? { lng: Number(lng), lat: Number(lat) } : undefined
}

const radians = (degrees: number) => (degrees * Math.PI) / 180

export function metresBetween(a: Place, b: Place) {
  const half = (from: number, to: number) => Math.sin(radians(to - from) / 2) ** 2
  const arc = half(a.lat, b.lat) + Math.cos(radians(a.lat)) * Math.cos(radians(b.lat)) * half(a.lng, b.lng)
  return 2 * 6_371_000 * Math.asin(Math.sqrt(arc))
}
